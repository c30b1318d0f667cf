namespace Velorn.Templates;

/// <summary>Hints for a riddle: texts "DynHint_" and the hint's name, offered while the riddle is open.</summary>
public static class Hints
{
    /// <summary>Offered from when the player comes there until it is solved.</summary>
    /// <param name="later">What hints take its place as he gets on, and what tells that he has.</param>
    public static void Hint(this SceneObject room, string name, Vector3 from, Vector3 to, EventList solved, params (EventList Done, string Name)[] later)
    {
        var (isOffered, isSolved, step) = (false, false, 0);
        var watch = room.Group("Stuck in " + name).Add<StuckWatch>();
        watch.Resumes = Resume;
        room.Trigger("Hint " + name, "Trigger", from, to).Add<TriggerScript>(place => place.onEnter.ToPlayer(Offer));
        foreach (var (i, next) in later.Index())
        {
            next.Done.ToPlayer(player =>
            {
                if (step > i)
                    return;
                (name, step) = (next.Name, i + 1);
                if (isOffered)
                    Offer(player);
            });
        }
        // Whoever starts further on may come back here, but not to solve it again.
        room.LeftBehind().Listen(() => isSolved = true);
        solved.ToPlayer(player =>
        {
            // Light that comes back, or a plate: by then the hints belong to another riddle.
            if (isSolved)
                return;
            isSolved = true;
            var isAtHand = watch.IsAtHand;
            watch.End();
            if (!isAtHand)
                return;
            player.RemoveDynamicHints();
            player.HideHintTutorial();
        });

        void Offer(Controls player)
        {
            if (isSolved)
                return;
            isOffered = true;
            player.SetDynamicHint(name);
            watch.Begin(step);
        }

        // He need not walk back to the entrance to be helped.
        void Resume(int reached)
        {
            if (reached > step)
                (name, step) = (later[reached - 1].Name, reached);
            if (Controls.Instance is { } player)
                Offer(player);
        }
    }

    /// <summary>From here on the help page of the menu is this one.</summary>
    public static void HelpPage(this SceneObject room, string address, Vector3 from, Vector3 to) =>
        room.Trigger("Help page", "Trigger", from, to).Add<TriggerScript>(place => place.onEnter.ToPlayer(player => player.SetHelpOverrde(address)));

    /// <summary>Something happens to the player, who is not there yet while a level is built.</summary>
    public static void ToPlayer(this EventList happening, Action<Controls> what) => happening.Listen(() =>
    {
        if (Controls.Instance is { } player)
            what(player);
    });
}
