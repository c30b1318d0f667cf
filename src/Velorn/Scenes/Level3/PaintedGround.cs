namespace Velorn.Scenes.Level3;

/// <summary>The painted clouds below the balcony. Bricks fall into them: lying there, they would seem to hang in the air.</summary>
internal sealed class PaintedGround : Component
{
    protected override void OnContactEnter(Contact contact) => contact.Object.Get<BrickMaterialController>()?.DestroyMe();
}
