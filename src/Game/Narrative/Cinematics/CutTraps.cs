namespace Velorn.Game.Narrative;

/// <summary>The trap door over the mirrors: it is cut open, and the player drops to where the sequence leaves him.</summary>
public sealed class CutTrapKineController() : CarryingKine(15)
{
    /// <summary>Seconds until the torch has cut through.</summary>
    internal const float GivesWay = 1.3f;

    public ClipPlayer? trapDoorAnim;
    public ClipPlayer? blowTorchAnim;

    protected override void OnStart()
    {
        base.OnStart();
        AchievementsController.Instance.Unlock("useBlowTorch");
    }

    /// <summary>Called by the cinematic's clip, as all below.</summary>
    public void PlayTrapAnim()
    {
        trapDoorAnim?.Play();
        blowTorchAnim?.Play();
        CallLater(nameof(PlaySound), GivesWay);
    }

    public void PlaySound() => Object.GetInChildren<AudioSource>()?.Play();
}

/// <summary>
/// The balance with the birds: the cell that holds the log is cut open, or the cage of the birds itself, which costs the
/// player his life.
/// </summary>
public sealed class CutTrap2KineController : Component
{
    /// <summary>The one that frees the log; the other only looks alike.</summary>
    private const string LogTrap = "CutTrap2";

    public ClipPlayer? trapDoorAnim;
    public ClipPlayer? blowTorchAnim;
    public ClipPlayer? balance;

    /// <summary>Called by the cinematic's clip, as all below.</summary>
    public void PlayCellMeshAnim()
    {
        trapDoorAnim?.Play();
        blowTorchAnim?.Play();
        CallLater(nameof(PlaySound), CutTrapKineController.GivesWay);
        if (Object.Name == LogTrap)
            CallLater(nameof(Achievement), MathF.Max(0, (blowTorchAnim?.Default?.Length ?? 0) - 1));
    }

    public void PlaySound() => Object.GetInChildren<AudioSource>()?.Play();

    public void FadeOut() => GUIController.Instance?.StartScreenFadeOut(50);

    /// <summary>A death that the cinematic tells, and so may bring.</summary>
    public void KillPlayer()
    {
        if (Controls.Instance is not { } player)
            return;
        player.GiveControl(HeldBy.Cinematic);
        player.KillCharacter(false);
    }

    public void Vibrate2() => PlaySprotch();

    public void PlaySprotch() => Object.FindChild("Container/BlowTorchUse2/SprotchSound")?.Get<AudioSource>()?.Play();

    public void MoveBalance()
    {
        AchievementsController.Instance.Unlock("toTheDeath");
        if (balance?["Activate"] is not { } leap)
            return;
        leap.Speed = 2;
        balance.Play();
    }

    public void Achievement() => AchievementsController.Instance.Unlock("freeLog");
}
