namespace Velorn.Game.Narrative;

/// <summary>When a level's sky goes black, its sun goes out too, with the haze and whatever floats in the sky.</summary>
public sealed class OpenSky : Component
{
    private LevelManager? level;
    private bool isOut;
    private Colour haze;
    private CloudSea? clouds;

    public Light? sun;

    /// <summary>What is gone with the light: painted clouds, a skyline.</summary>
    public SceneObject? scenery;

    /// <summary>What the distance fades into when there is no sky.</summary>
    public Colour darkness = Colour.Black;

    protected override void OnStart()
    {
        level = World.All<LevelManager>().FirstOrDefault();
        (haze, clouds) = (World.Stage.Surroundings.FogColour, World.Stage.Surroundings.Clouds);
    }

    protected override void OnLateFrame()
    {
        if (level == null || level.isBlackSkybox == isOut)
            return;
        isOut = level.isBlackSkybox;
        var air = World.Stage.Surroundings;
        (air.FogColour, air.Clouds) = isOut ? (darkness, null) : (haze, clouds);
        if (sun != null)
            sun.Enabled = !isOut;
        scenery?.SetActive(!isOut);
    }
}
