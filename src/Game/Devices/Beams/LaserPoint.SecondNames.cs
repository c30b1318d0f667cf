namespace Velorn.Game.Devices;

/// <summary>Second names, and what no level asks for yet: nothing in the program calls them.</summary>
public sealed partial class LaserPoint
{
    public void StopEmitting()
    {
        if (particles is { IsEmitting: true })
            particles.Stop();
    }

    public void ResumeEmitting() => particles?.Play();
}
