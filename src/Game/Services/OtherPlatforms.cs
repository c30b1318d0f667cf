namespace Velorn.Game.Services;

// What other platforms' editions have at these places. Scenes may name them; here they do nothing.

public sealed class XBODataManager : Component
{
    public static XBODataManager? Instance;

    protected override void OnStart()
    {
        Instance ??= this;
        Object.Destroy();
    }
}

public sealed class SteamworksSingleton : Component;

public sealed class AlienFX : Component;

public sealed class PS4DataManager : Component;

public sealed class PS4Specific : Component;

public sealed class UserReportingConfigureOnly : Component;

public sealed class UserReportingMonitor : Component;

public sealed class UserReportingScript : Component
{
    protected override void OnCreate() => Object.Destroy();
}

public sealed class UserReportingXRExtensions : Component;
