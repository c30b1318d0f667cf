/*
 * Shows the lamp's state in its light, flare and lamp material. Enabling applies stateAtStart
 * silently, while activation and leaving the volume both invert the present state through
 * SetLightState, which adds sound and animation. Both ways go through Show, which keeps active in
 * step with what is seen.
 */
namespace Velorn.Game.Devices;

/// <summary>A wall lamp that toggles when the player enters or leaves its volume. Re-enabling it restores its initial state.</summary>
public sealed class RealtimeAppliqueMurale : Device
{
    public Light? _light;
    public LensFlare? lensFlare;
    public MeshRenderer? lightMeshRenderer;
    public Material? onMaterial;
    public Material? offMaterial;
    public AudioClip? soundOn;
    public AudioClip? soundOff;
    public bool stateAtStart;
    public bool active = true;

    protected override void OnEnable()
    {
        // References that are already set are kept; the search covers inactive children too.
        _light ??= Object.GetInChildren<Light>(includeInactive: true);
        lensFlare ??= Object.GetInChildren<LensFlare>(includeInactive: true);
        lightMeshRenderer ??= Object.FindChild("Mesh/Light")?.Get<MeshRenderer>();
        Show(stateAtStart);
    }

    public override void Activate() => SetLightState(!active);

    public override void OnVolumeLeft() => Activate();

    public void SetLightState(bool state)
    {
        Show(state);
        Get<AudioSource>()?.PlayOnce(state ? soundOn : soundOff);
        // Only switching on is animated. The ceiling lamp's clip name is the fallback if the wall
        // lamp's own clip is missing.
        if (state && Get<ClipPlayer>() is { } clips)
            clips.Play(clips["AppliqueMurale_TurnOn"] != null ? "AppliqueMurale_TurnOn" : "CeilingLight_TurnOn");
    }

    private void Show(bool state)
    {
        active = state;
        if (_light.Exists())
            _light.Enabled = state;
        if (lensFlare.Exists())
            lensFlare.Enabled = state;
        // If the material for the new state is missing, the mesh keeps its present one.
        if (lightMeshRenderer.Exists() && (state ? onMaterial : offMaterial) is { } look)
            lightMeshRenderer.Material = look;
    }
}
