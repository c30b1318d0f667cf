namespace Velorn.Game.Narrative;

/// <summary>Increases the distance of shadows while enabled, for places with a long view.</summary>
public sealed class ShadowDistanceOnEnable : Component
{
    private float distanceBefore;

    public float shadowDistanceToSet = 500;

    protected override void OnEnable()
    {
        var quality = World.Stage.Quality;
        (distanceBefore, quality.ShadowDistance) = (quality.ShadowDistance, shadowDistanceToSet);
    }

    protected override void OnDisable() => World.Stage.Quality.ShadowDistance = distanceBefore;
}
