namespace Velorn.Scenes.Level4;

/// <summary>All mirrors stand right, and only the player himself keeps the light from its end: soon she says so.</summary>
internal sealed class InTheLight : Component
{
    private const float Wonders = 1.5f;

    private LightLaserController lamp = null!;
    private LightMirrorController[] mirrors = [];
    private DialogController words = null!;
    private float stands;

    /// <param name="mirrors">Each is to be turned once.</param>
    public static void Build(SceneObject room, LightLaserController lamp, LightMirrorController[] mirrors, EventList solved)
    {
        var words = room.Group("In the light").Add<DialogController>(said => (said.dialogToActivate, said.oncePerVisit) = (["InTheLight1"], true));
        words.Object.Add<InTheLight>(made => (made.lamp, made.mirrors, made.words) = (lamp, mirrors, words));
        solved.Add(words.Object, nameof(SceneObject.SetActive), false).Silences("InTheLight1");
    }

    protected override void OnFrame()
    {
        var isInTheWay = lamp.glowOnPlayer is { Active: true } && mirrors.All(mirror => mirror.turnedOnce);
        stands = isInTheWay ? stands + Time.Delta : 0;
        if (stands < Wonders)
            return;
        words.Activate();
        Enabled = false;
    }
}
