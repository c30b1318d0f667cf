namespace Velorn.Game.Narrative;

/// <summary>Switches off the sun, the haze and the scenery when a level's sky turns black.</summary>
public sealed class OpenSky : Component
{
    private LevelManager? level;
    private bool isOut;
    private float strength;
    private Colour haze, ambient;
    private Colour? skyLight;
    private CloudSea? clouds;

    public Light? sun;

    /// <summary>Hidden in the dark: painted clouds, a skyline.</summary>
    public SceneObject? scenery;

    /// <summary>The light that is left when there is no sky, and the colour of the fog.</summary>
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
        // Far things get lost in what is seen behind them.
        (air.FogColour, air.Ambient, air.SkyLight, air.Clouds) = isOut ? (level.blackSybox?.Emission ?? darkness, darkness, darkness, null) : (haze, ambient, skyLight, clouds);
        // The light stays enabled with intensity 0: disabling it would make the renderer prepare other shaders.
        if (sun != null)
            sun.Intensity = isOut ? 0 : strength;
        scenery?.SetActive(!isOut);
    }
}
