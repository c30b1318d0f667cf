namespace Velorn.Game.Foundation;

// What scenes made for other editions may carry. None of it does anything in this one.

public sealed class SteamworksSingleton : Component;

public sealed class AlienFX : Component;

public sealed class PS4DataManager : Component;

public sealed class PS4Specific : Component;

public sealed class UserReportingConfigureOnly : Component;

public sealed class UserReportingMonitor : Component;

public sealed class UserReportingXRExtensions : Component;

/// <summary>The picture is always drawn that way here.</summary>
public sealed class SetForwardOnAwake : Component;

public sealed class AnimatorHelper : Component;

public sealed class SoundButtonHandler : Component;

public sealed class SunControlInterface : Component;

public sealed class DisolveOnEnable : Component;

public sealed class ShootController : Component;

public sealed class DayInput : Component;

/// <summary>The next two only remove their objects.</summary>
public class XBODataManager : Component
{
    protected override void OnCreate() => Object.Destroy();
}

public sealed class UserReportingScript : XBODataManager;
