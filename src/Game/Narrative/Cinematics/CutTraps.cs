namespace Velorn.Game.Narrative;

/// <summary>The trap door above the mirrors: it is cut open with the torch, and the player falls to the next room.</summary>
public sealed class CutTrapKineController() : CarryingKine(15)
{
    /// <summary>Seconds until the door falls.</summary>
    internal const float GivesWay = 1.3f;

    public ClipPlayer? trapDoorAnim;
    public ClipPlayer? blowTorchAnim;

    protected override void OnStart()
    {
        base.OnStart();
        AchievementsController.Instance.Unlock("useBlowTorch");
    }

    /// <summary>This and the following are called by the cinematic's clip.</summary>
    public void PlayTrapAnim()
    {
        trapDoorAnim?.Play();
        blowTorchAnim?.Play();
        CallLater(nameof(PlaySound), GivesWay);
    }

    public void PlaySound() => Object.GetInChildren<AudioSource>()?.Play();

    public void ComeToRest()
    {
        trapDoorAnim?.Finish();
        blowTorchAnim?.Finish();
    }
}

/// <summary>
/// The scale with the birds: one cinematic opens the cell with the log, the other the birds' cage, which kills
/// the player.
/// </summary>
public sealed class CutTrap2KineController : Component
{
    /// <summary>The trap of the log.</summary>
    private const string LogTrap = "CutTrap2";

    public ClipPlayer? trapDoorAnim;
    public ClipPlayer? blowTorchAnim;
    public ClipPlayer? balance;

    /// <summary>This and the following are called by the cinematic's clip.</summary>
    public void PlayCellMeshAnim()
    {
        trapDoorAnim?.Play();
        blowTorchAnim?.Play();
        CallLater(nameof(PlaySound), CutTrapKineController.GivesWay);
        if (Object.Name == LogTrap)
            CallLater(nameof(Achievement), MathF.Max(0, (blowTorchAnim?.Default?.Length ?? 0) - 1));
    }

    public void PlaySound() => Object.GetInChildren<AudioSource>()?.Play();

    public void ComeToRest()
    {
        trapDoorAnim?.Finish();
        blowTorchAnim?.Finish();
    }

    public void FadeOut() => GUIController.Instance?.StartScreenFadeOut(50);

    /// <summary>The only cinematic that may kill the player.</summary>
    public void KillPlayer()
    {
        if (Controls.Instance is not { } player)
            return;
        player.control.Give(HeldBy.Cinematic);
        player.KillCharacter(false);
        GUIController.Instance?.ShowHarm(new Harm(HarmKind.Lid, player.view.Head.Position + Vector3.UnitY), player);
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
