namespace Velorn.Game.Gadgets;

/// <summary>What the player can do only in the corridor without an end. None of it is saved.</summary>
internal static class EndlessMode
{
    public static bool IsOn
    {
        get => Skills.Present.IsEndless;
        private set => Skills.Present.IsEndless = value;
    }

    public static void Begin()
    {
        IsOn = true;
        Upgrades.Set(Upgrade.Speed, 3);
        Controls.m_hasSprintSkill = true;
    }

    public static void End()
    {
        if (!IsOn)
            return;
        IsOn = false;
        Upgrades.Set(Upgrade.Speed, 1);
    }
}
