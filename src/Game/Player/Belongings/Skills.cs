namespace Velorn.Game.Player;

/// <summary>What the player can do in this level beside his upgrades. It goes with him, as his save does.</summary>
internal sealed class Skills
{
    public static Skills Present => Profile.Current.Get<Skills>();

    public bool HasSprint { get; set; }

    public bool HasDodge { get; set; }

    public bool HasDoubleJump { get; set; }

    /// <summary>He has not switched off the module that lets him hover.</summary>
    public bool WantsHover { get; set; } = true;

    /// <summary>He walks the way without an end, which lends him speed.</summary>
    public bool IsEndless { get; set; }

    public Controls.GravityState Gravity { get; set; }
}
