namespace Velorn.Game.FrontEnd;

/// <summary>Scrolls an item into the middle of its list when it is hovered by keys.</summary>
public sealed class CenterOnHover : Component
{
    private void OnHover(bool hovered)
    {
        if (hovered && World.Interface.Scheme == ControlScheme.Controller)
            Object.GetInParents<ScrollView>()?.CentreOn(Object);
    }
}
