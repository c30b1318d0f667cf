namespace Velorn.Game.Narrative;

/// <summary>Plays an animation when activated.</summary>
public sealed class PlayAnimation : KineEventTarget
{
    public float delay;

    public override void Activate() { }

    public override bool DriveByRecord(SceneObject? volume, bool isDelayed)
    {
        WakeByRecord(Object, isDelayed);
        return false;
    }
}
