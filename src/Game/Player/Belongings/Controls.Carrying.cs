namespace Velorn.Game.Player;

/// <summary>The cube that he carries.</summary>
public sealed partial class Controls
{
    public void SetActiveBloc(BlocScript? newBloc)
    {
        belongings.Cube = newBloc;
        if (newBloc.Exists())
        {
            newBloc.Object.Layer = GameLayers.ActiveElement;
            HandController.Instance?.UpdateOffset();
        }
        HandController.SetIsRotatingMirror(false);
        foreach (var slot in World.All<PowerCoreController>())
            slot.CheckInteractionColliders();
    }

    public void SetPlayerHasBloc(bool state)
    {
        belongings.HoldsCube = state;
        if (PCControls && !state && guiController?.IsActiveTutorial("Bloc2") == true)
            lessons.End("Bloc2");
    }
}
