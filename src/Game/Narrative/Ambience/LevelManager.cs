namespace Velorn.Game.Narrative;

/// <summary>The sky of a level, which can go black.</summary>
public sealed class LevelManager : Component
{
    private Material? defaultSky;

    public bool isBlackSkybox;

    protected override void OnStart() => defaultSky = World.Stage.Surroundings.Sky;

    public void SetBlackSkybox() => SetSky(isBlack: true);

    public void SetDefaultSkybox() => SetSky(isBlack: false);

    private void SetSky(bool isBlack)
    {
        if (isBlackSkybox == isBlack)
            return;
        isBlackSkybox = isBlack;
        World.Stage.Surroundings.Sky = isBlack ? null : defaultSky;
    }
}
