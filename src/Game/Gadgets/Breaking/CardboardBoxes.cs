namespace Velorn.Game.Gadgets;

/// <summary>Counts the cardboard boxes that were kicked and shot, each once.</summary>
internal static class CardboardBoxes
{
    public static void OnKicked(string box)
    {
        if (GameProgress.IsBoxKicked(box).TurnOn() && GameProgress.BoxesKicked.CountUp() == 10)
            AchievementsController.Instance.Unlock("Packing");
    }

    public static void OnShot(string box)
    {
        if (!GameProgress.IsBoxDestroyed(box).TurnOn())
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
