namespace Velorn.Game.Player;

/// <summary>What the player carries, and the cardboard boxes he kicked and shot.</summary>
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

    public void OnKickCardboardBox(string _id)
    {
        if (GameProgress.IsBoxKicked(_id).TurnOn() && GameProgress.BoxesKicked.CountUp() == 10)
            AchievementsController.Instance.Unlock("Packing");
    }

    public void OnCardboardBoxDestroyedByLaser(string _id)
    {
        if (!GameProgress.IsBoxDestroyed(_id).TurnOn())
            return;
        var services = AchievementsController.Instance;
        var destroyed = GameProgress.BoxesDestroyed.CountUp();
        switch (destroyed)
        {
            case 1:
                services.Reveal("Unboxing1");
                services.Unlock("Unboxing1");
                services.Reveal("Unboxing2");
                break;
            case 10:
                services.Unlock("Unboxing2");
                services.Reveal("Unboxing3");
                break;
            case 20:
                services.Unlock("Unboxing3");
                break;
        }
    }
}
