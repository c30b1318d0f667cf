namespace Velorn.Game.Player;

/// <summary>What he holds.</summary>
public sealed partial class Controls
{
    public GunController? gunController;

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

    /// <summary>With a full clip in his hand if the journey gave it to him.</summary>
    private void BeginTaser()
    {
        belongings.HasTaser = belongings.IsTaserOut = false;
        if (Journey.Loadout.HasFlag(Loadout.Taser))
            gunController?.TakeOut();
        else
            gunController?.Vanish();
        gunController?.SetTutorialMode(false);
        if (!IsLaunchingNewGame)
            RestoreAmmoFromSave();
        if (Journey.Level.BeginsStory)
            gunController?.RefreshTaserColorSet();
    }
}
