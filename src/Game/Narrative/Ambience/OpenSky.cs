namespace Velorn.Game.Narrative;

/// <summary>When a level's sky goes black, its sun goes out too, with the haze and whatever floats in the sky.</summary>
public sealed class OpenSky : Component
{
    private LevelManager? level;
    private bool isOut;
    private float strength;
    private Colour haze, ambient;
    private Colour? skyLight;
    private CloudSea? clouds;

    public Light? sun;

    /// <summary>What is gone with the light: painted clouds, a skyline.</summary>
    public SceneObject? scenery;

    /// <summary>What the distance fades into when there is no sky.</summary>
    public Colour darkness = Colour.Black;

    protected override void OnStart()
    {
        level = World.All<LevelManager>().FirstOrDefault();
        strength = sun?.Intensity ?? 0;
        var air = World.Stage.Surroundings;
        (haze, ambient, skyLight, clouds) = (air.FogColour, air.Ambient, air.SkyLight, air.Clouds);
    }

    protected override void OnLateFrame()
    {
        if (level == null || level.isBlackSkybox == isOut)
            return;
        isOut = level.isBlackSkybox;
        var air = World.Stage.Surroundings;
        (air.FogColour, air.Ambient, air.SkyLight, air.Clouds) = isOut ? (darkness, darkness, darkness, null) : (haze, ambient, skyLight, clouds);
        // It stays on without light: whatever draws is ready for a sun, and would have to make ready for none.
        if (sun != null)
            sun.Intensity = isOut ? 0 : strength;
        scenery?.SetActive(!isOut);
    }
}
