namespace Velorn.Scenes.TreeEnding;

/// <summary>The deeper somebody wades into the lake, the more the water carries him back. At his chest it is as fast as he.</summary>
internal sealed class DeepWater : Component
{
    private const float Knee = 0.55f, Chest = 1.15f;

    /// <summary>Metres a second.</summary>
    private const float Current = 5.6f;

    protected override void OnFrame()
    {
        if (Controls.Instance is not { } player || !player.CanControlCharacter())
            return;
        var at = player.Object.Position;
        var strength = Smoothing.SmoothStep(Knee, Chest, -Hill.HeightAt(at.X, at.Z));
        if (strength <= 0)
            return;
        var back = Vector2.Normalize(Hill.Top - new Vector2(at.X, at.Z)) * (strength * Current * Time.Delta);
        player.character.Move(new Vector3(back.X, 0, back.Y));
    }
}
