namespace Velorn.Templates;

/// <summary>Hints for a riddle: texts "DynHint_" and the hint's name, offered while the riddle is open.</summary>
public static class Hints
{
    /// <summary>Long enough to find it out alone.</summary>
    private const float Patience = 75;

    /// <summary>Offered from when the player comes there until it is solved.</summary>
    public static void Hint(this SceneObject room, string name, Vector3 from, Vector3 to, EventList solved)
    {
        var isSolved = false;
        room.Trigger("Hint " + name, "Trigger", from, to).Add<TriggerScript>(place => place.onEnter.ToPlayer(player =>
        {
            if (isSolved)
                return;
            player.SetDynamicHint(name);
            player.ShowHintTutorialDelayed(Patience);
        }));
        solved.ToPlayer(player =>
        {
            isSolved = true;
            player.RemoveDynamicHints();
            player.HideHintTutorial();
        });
    }

    /// <summary>Something happens to the player, who is not there yet while a level is built.</summary>
    public static void ToPlayer(this EventList happening, Action<Controls> what) => happening.Listen(() =>
    {
        if (Controls.Instance is { } player)
            what(player);
    });
}
