namespace Velorn.Game.Player;

/// <summary>What other classes ask about the player.</summary>
public sealed partial class Controls
{
    /// <summary>The displayed health, 1 for 100 points.</summary>
    public float hpToShow
    {
        get => health.Shown * 0.01f;
        set => health.Shown = value;
    }

    public bool PCControls => !Utils.isMobilePlatform;

    /// <summary>Where the player looks: yaw, and pitch as a camera angle (down is positive).</summary>
    public Vector2 Angle
    {
        get => new(view.Yaw, view.Pitch);
        set
        {
            view.Yaw = value.X;
            view.Pitch = -(value.Y > 90 ? value.Y - 360 : value.Y);
        }
    }

    public bool IsAlive() => alive && GetHp() > 0;

    /// <summary>The health as it is shown: whole points, rounded up.</summary>
    public float GetHp() => MathF.Ceiling(health.Points);

    /// <summary>The player may walk, jump and look now.</summary>
    public bool CanControlCharacter() =>
        canControl && canMove && !pause && !inMiniGame && !m_initializing && cinematics.LetsPlay();

    public float GetDefaultFOV() => m_defaultFOV;

    public float GetTimeInAir() => landing.SecondsInAir;

    public RigidBody? GetRigidbody() => m_zeroGRigidBody;

    public string GetCurrentLanguage() => World.Texts.Language;

    public bool IsLeveEditor() => Journey.Level.Kind == LevelKind.Editor;

    public bool GetJump() => jumpKey.MayJump;

    /// <summary>The taser's aim line is drawn.</summary>
    public bool LaserState() => gunLineRenderer is { Enabled: true };

    public bool GetShowHealthBar() => health.IsBarShown;

    public FootStepController.FloorType GetFloorType() => floor.Type;

    /// <summary>Refreshes the prompt text of every switch.</summary>
    public void UpdateStrings() => InterrupteurController.UpdateAllStrings();
}
