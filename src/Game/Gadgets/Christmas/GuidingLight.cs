namespace Velorn.Game.Gadgets;

/// <summary>A light that leads: whenever its parent is put somewhere else, one sees it go there.</summary>
public sealed class GuidingLight : Component
{
    private const float Seconds = 0.4f;

    private Vector3? place;
    private Vector3 speed;

    /// <summary>Where one sees it now.</summary>
    public Vector3 Place => place ?? Object.Parent!.Position;

    /// <summary>It sets out from there.</summary>
    public void ComeFrom(Vector3 from) => (place, speed) = (from, default);

    protected override void OnDisable() => place = null;

    protected override void OnLateFrame()
    {
        place = Smoothing.Damp(Place, Object.Parent!.Position, ref speed, Seconds, Time.Delta);
        Object.Position = place.Value;
    }
}
