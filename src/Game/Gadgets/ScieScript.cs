namespace Velorn.Game.Gadgets;

/// <summary>A saw.</summary>
public sealed class ScieScript : KineEventTarget, IRemembersStart
{
    private const int Damage = 50;

    private float armedAgainAt;

    public bool activated;

    /// <summary>Hurts the player, once a second at most.</summary>
    public void HitPlayerNow()
    {
        if (Time.Now < armedAgainAt)
            return;
        armedAgainAt = Time.Now + 1;
        Controls.Instance?.DamageCharacter(Damage);
    }

    public override void Activate()
    {
        activated = !activated;
        ReportToKine();
    }

    public void FirstInitAfterLevelLoad() { }
}
