namespace Velorn.Game.FrontEnd;

/// <summary>On an item of a scrolling list: hovered by keys, it moves into the middle.</summary>
public sealed class CenterOnHover : Component
{
    private void OnHover(bool hovered)
    {
        if (hovered && World.Interface.Scheme == ControlScheme.Controller)
            Object.GetInParents<ScrollView>()?.CentreOn(Object);
    }
}
