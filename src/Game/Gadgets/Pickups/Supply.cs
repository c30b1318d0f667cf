namespace Velorn.Game.Gadgets;

/// <summary>A pickup that refills the player: health or a taser clip. Once taken, it is hidden and may appear again.</summary>
public abstract partial class Supply(float respawnTime) : Pickup
{
    protected const float NotCounting = -1;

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

    protected void SetPresent(bool state)
    {
        ShowMesh(state);
        SetPresent(state, isLit: OptionsController.m_lightingLevel > 0 || !Utils.isMobilePlatform);
    }

    protected abstract void ShowMesh(bool state);
}
