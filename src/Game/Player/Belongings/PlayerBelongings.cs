namespace Velorn.Game.Player;

/// <summary>What the player holds in his hands and carries with him.</summary>
public sealed class PlayerBelongings
{
    /// <summary>Those of the player in the loaded level, or null when there is none.</summary>
    public static PlayerBelongings? Instance => Controls.Instance?.belongings;

    /// <summary>The cube that he uses now.</summary>
    public BlocScript? Cube { get; set; }

    /// <summary>It is in his hands.</summary>
    public bool HoldsCube { get; set; }

    public bool HasLog { get; set; }

    public bool HasPandoraBox { get; set; }

    public bool HasBlowTorch { get; set; }

    public bool HasJetPack { get; set; }

    public bool HasTaser { get; set; }

    public bool IsTaserOut { get; set; }
}
