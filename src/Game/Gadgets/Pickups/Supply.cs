namespace Velorn.Game.Gadgets;

/// <summary>A pickup that refills the player: health or a taser clip. Once taken, it is hidden and may appear again.</summary>
public abstract partial class Supply(float respawnTime) : Pickup
{
    protected const float NotCounting = -1;

    /// <summary>How far beside a walker, in metres, it still meets his body.</summary>
    private const float Touching = 0.6f;

    public float respawnTime = respawnTime;
    public float timerBeforeRespawn = NotCounting;

    public void Activate()
    {
        timerBeforeRespawn = NotCounting;
        Object.SetActive(true);
        SetPresent(true);
    }

    public void Deactivate()
    {
        Impact.RemoveFrom(Object);
        SetPresent(false);
        timerBeforeRespawn = respawnTime;
    }

    /// <summary>
    /// It can be taken from a little farther away than it is wide. Whoever needs nothing and just runs past there has not touched it,
    /// and is told nothing.
    /// </summary>
    protected bool IsOnlyPassed(Controls player)
    {
        var way = (Object.Position - player.Object.Position) with { Y = 0 };
        var walk = player.character.Velocity with { Y = 0 };
        return walk.Length() > 1 && Vector3.Cross(way, Vector3.Normalize(walk)).Length() > Touching;
    }

    protected void SetPresent(bool state)
    {
        ShowMesh(state);
        SetPresent(state, isLit: OptionsController.m_lightingLevel > 0 || !Utils.isMobilePlatform);
    }

    protected abstract void ShowMesh(bool state);
}
