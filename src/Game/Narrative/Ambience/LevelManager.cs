namespace Velorn.Game.Narrative;

/// <summary>Controls a level's sky, which can turn black, and the window with the moving starfield.</summary>
public sealed partial class LevelManager : Component
{
    private const float LeastBump = 0.85f, MostBump = 2;

    /// <summary>The level's normal sky.</summary>
    public Material? defaultSkyboxMat;

    /// <summary>Null for plain black.</summary>
    public Material? blackSybox;

    public bool isBlackSkybox;

    /// <summary>Its texture scrolls endlessly, and its normal map pulsates.</summary>
    public Material? tesseractWindowMat;

    public float tesseractWinSpeed = 1;
    public bool increaseBump = true;

    protected override void OnStart() => defaultSkyboxMat = World.Stage.Surroundings.Sky;

    public void SetBlackSkybox() => SetSky(isBlack: true);

    public void SetDefaultSkybox() => SetSky(isBlack: false);

    protected override void OnFrame()
    {
        if (tesseractWindowMat is not { } window)
            return;
        var moved = window.TextureOffset + new Vector2(1, 0.85f) * (Time.Delta * tesseractWinSpeed);
        window.TextureOffset = new Vector2(moved.X > 1 ? 0 : moved.X, moved.Y > 1 ? 0 : moved.Y);
        var bump = window.NormalStrength + Time.Delta * (increaseBump ? 0.5f : -0.25f);
        window.NormalStrength = bump;
        increaseBump = increaseBump ? bump <= MostBump : bump < LeastBump;
    }

    private void SetSky(bool isBlack)
    {
        if (isBlackSkybox == isBlack)
            return;
        isBlackSkybox = isBlack;
        World.Stage.Surroundings.Sky = isBlack ? blackSybox : defaultSkyboxMat;
    }
}
