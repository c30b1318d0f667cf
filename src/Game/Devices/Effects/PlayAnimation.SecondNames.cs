namespace Velorn.Game.Devices;

/// <summary>Second names, and what no level asks for yet: nothing in the program calls them.</summary>
public sealed partial class PlayAnimation
{
    public void DeactivateInstant()
    {
        Play(-speed);
        _animation?.Finish();
    }

    public void SetAnimationSpeed(float _newSpeed)
    {
        speed = _newSpeed;
        if (Clip is { } clip)
            clip.Speed = _newSpeed;
    }
}
