namespace Velorn.Game.Devices;

/// <summary>A volume around a deadly floor: whoever runs into it is hurt and thrown back the way he came, so that he learns what it is.</summary>
public sealed class Jolt : Component
{
    /// <summary>What is left to him however often he tries, as there may be nothing near that heals.</summary>
    private const float Spared = 40;
    private const float Damage = 20;

    protected override void OnTriggerEnter(Collider other)
    {
        if (other.Object.Tag != "Player" || Controls.Instance is not { CanKillPlayer: true } player || Get<Collider>() is not { } floor)
            return;
        player.health.Burn(Math.Clamp(player.health.Points - Spared, 0, Damage), Harm.Within(HarmKind.Current, floor.Bounds, floor.ClosestPoint(player.view.Head.Position)));
        var way = player.walk.OwnMovement with { Y = 0 };
        if (way != Vector3.Zero)
            player.walk.ThrowBack(-Vector3.Normalize(way));
        StuckWatch.PlayerFailed();
    }
}
