/*
 * Picks a random clip that fits the current floor and plays it from the player's feet. OnStart
 * finds the three sound sources by name among the player's child objects, and a missing one only
 * makes its sounds drop out. Steps alternate between two sources and avoid repeating the last
 * clip, while landings have a source of their own. The floor is looked up again for each sound, so
 * a change of ground counts from the next step.
 */
namespace Velorn.Game.Player;

/// <summary>Plays steps and landings that fit the floor.</summary>
public sealed partial class FootStepController : Component
{
    public enum FloorType { METAL, WOOD, GRASS, ROCKS, WATER, SNOW }

    /// <summary>Steps are short, so they are played louder than other sounds.</summary>
    private const float StepVolume = 1.8f;

    /// <summary>Both feet are below the ears, one a little beside the other.</summary>
    private const float Beside = 0.14f;

    /// <summary>How much higher or lower a step sounds than it was recorded.</summary>
    private const float PitchRange = 0.05f;

    private static FootStepController? instance;

    /// <summary>
    /// Gives null once the component no longer exists, though the static field still refers to it.
    /// </summary>
    public static FootStepController? Instance => instance.Exists() ? instance : null;

    public float m_baseInterval = 1;

    public AudioClip[] m_metalSounds = [];
    public AudioClip[] m_woodSounds = [];
    public AudioClip[] m_grassSounds = [];
    public AudioClip[] m_rockySounds = [];
    public AudioClip[] m_waterSounds = [];
    public AudioClip[] m_snowSounds = [];

    public AudioClip[] m_metalReceptionSounds = [];
    public AudioClip[] m_woodReceptionSounds = [];
    public AudioClip[] m_grassReceptionSounds = [];
    public AudioClip[] m_rockyReceptionSounds = [];
    public AudioClip[] m_waterReceptionSounds = [];
    public AudioClip[] m_snowReceptionSounds = [];

    internal float m_currentFootstepInterval;
    internal Controls? controlScript;
    internal AudioSource? footAudioSource;
    internal AudioSource? footAudioSource2;
    internal AudioSource? receptionAudioSource;
    internal bool isRightFootstep = true;

    /// <summary>
    /// Handed to PickRandom, which chooses another clip if there is more than one.
    /// </summary>
    private AudioClip? lastStep;

    protected override void OnCreate() => instance = this;

    protected override void OnStart()
    {
        controlScript = Controls.Instance;
        var player = controlScript?.Object;
        footAudioSource = player?.FindChild("Foot")?.Get<AudioSource>();
        footAudioSource2 = player?.FindChild("Foot2")?.Get<AudioSource>();
        receptionAudioSource = player?.FindChild("ReceptionFeet")?.Get<AudioSource>();
        m_currentFootstepInterval = m_baseInterval;
    }

    /// <summary>
    /// Drops the step if both feet still sound, without changing feet.
    /// </summary>
    public void PlayFootstepSound()
    {
        if (footAudioSource is { IsPlaying: true } && footAudioSource2 is { IsPlaying: true })
            return;
        // Turned before the source is checked: if one foot has no source, the next call still
        // reaches the other.
        isRightFootstep = !isRightFootstep;
        var source = isRightFootstep ? footAudioSource2 : footAudioSource;
        if (source == null || Controls.PickRandom(StepSounds, lastStep) is not { } clip)
            return;
        lastStep = clip;
        source.Pan = isRightFootstep ? Beside : -Beside;
        // NextSingle lies from 0 up to 1, so the pitch varies from 0.95 to 1.05; 0.75, for
        // example, gives 1 + 0.05 * 0.5 = 1.025.
        source.Pitch = 1 + PitchRange * (2 * Random.Shared.NextSingle() - 1);
        source.PlayOnce(clip, StepVolume);
    }

    public void PlayReceptionSound()
    {
        // Silent until he has jumped for the first time, and while he may not act. No last clip is
        // passed here, so the same landing may sound twice in a row.
        if (Controls.Instance is not { control.MayAct: true, jumpKey.HasEverJumped: true }
            || receptionAudioSource == null || Controls.PickRandom(ReceptionSounds) is not { } clip)
            return;
        receptionAudioSource.Pan = 0;
        receptionAudioSource.Play(clip);
    }

    /// <summary>
    /// Metal has no case of its own: it shares the default with any value not listed.
    /// </summary>
    private AudioClip[] StepSounds => Floor switch
    {
        FloorType.WOOD => m_woodSounds,
        FloorType.GRASS => m_grassSounds,
        FloorType.ROCKS => m_rockySounds,
        FloorType.WATER => m_waterSounds,
        FloorType.SNOW => m_snowSounds,
        _ => m_metalSounds,
    };

    private AudioClip[] ReceptionSounds => Floor switch
    {
        FloorType.WOOD => m_woodReceptionSounds,
        FloorType.GRASS => m_grassReceptionSounds,
        FloorType.ROCKS => m_rockyReceptionSounds,
        FloorType.WATER => m_waterReceptionSounds,
        FloorType.SNOW => m_snowReceptionSounds,
        _ => m_metalReceptionSounds,
    };

    /// <summary>
    /// Without a FloorKind the floor counts as metal.
    /// </summary>
    private static FloorType Floor => FloorKind.Instance?.Type ?? FloorType.METAL;
}
