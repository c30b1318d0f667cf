namespace Velorn.Scenes.Level2;

/// <summary>Gaps in a beam through which the light of a core that stands on it is seen from below, for as long as it stands there.</summary>
internal sealed class LightThroughGaps : Component
{
    private const float Near = 1.5f;

    private BlocScript core = null!;
    private MaterialSwitchController gaps = null!;
    private Light light = null!;

    /// <summary>Below that place on top of a beam along the x axis.</summary>
    public static void Build(SceneObject room, BlocScript core, Vector3 at, float high, float deep)
    {
        const float Apart = 0.3f, Wide = 0.09f, Out = 0.01f;
        var build = new MeshBuilder();
        for (var i = -2; i <= 2; i++)
            build.Box(new(i * Apart, -0.6f * high, 0), new(Wide, 0.8f * high + 2 * Out, deep + 2 * Out));
        var place = room.Group("Light through gaps", at);
        var gaps = place.Moving("Gaps", build.Build("Gaps", isMeasured: false), Palette.Cyan).Add<MaterialSwitchController>(made =>
            (made.offMaterials, made.onMaterials, made.stateAtStart) = ([Palette.Dark], [Palette.Cyan], true));
        var light = place.Shine(new(0, -high - 0.7f, 0), Palette.CyanLight, 3, 5, 0.4f);
        light.IsFixed = false;
        place.Add<LightThroughGaps>(made => (made.core, made.gaps, made.light) = (core, gaps, light));
    }

    protected override void OnFrame()
    {
        var isThere = Vector3.Distance(core.Object.Position, Object.Position) < Near;
        if (isThere == light.Object.Active)
            return;
        light.Object.SetActive(isThere);
        if (isThere)
            gaps.TurnOn();
        else
            gaps.TurnOff();
    }
}
