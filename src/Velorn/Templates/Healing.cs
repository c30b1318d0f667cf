namespace Velorn.Templates;

/// <summary>Things that heal. They all glow green.</summary>
public static class Healing
{
    /// <summary>A small canister that heals fully, once.</summary>
    public static SceneObject Pack(SceneObject parent, Vector3 at)
    {
        var place = parent.Group("Health pack", at);
        place.Detail("Stand", Forms.Disc(0.28f, 0.05f, 20), Palette.Casing, new Vector3(0, 0.05f, 0));
        var pack = new SceneObject("Health", place) { LocalPosition = new Vector3(0, 0.85f, 0), Tag = "Health" };
        pack.Fine("Glass", Shapes.Cylinder(0.11f, 0.24f, 14), [Palette.Green]);
        foreach (var end in (ReadOnlySpan<int>)[-1, 1])
            pack.Fine("Cap", Shapes.Cylinder(0.13f, 0.06f, 14), [Palette.Brass], new Vector3(0, end * 0.14f, 0));
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            pack.Fine("Guard", Shapes.Box(0.02f, 0.26f, 0.03f), [Palette.Brass], new Vector3(side * 0.12f, 0, 0));
        // The sign of the health bar: a green colour for the taser floats and turns, too.
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            foreach (var (width, height) in (ReadOnlySpan<(float, float)>)[(0.12f, 0.04f), (0.04f, 0.12f)])
                pack.Fine("Cross", Shapes.Box(width, height, 0.02f), [Palette.Casing], new Vector3(0, 0, side * 0.112f));
        }
        var light = pack.Shine(default, Palette.GreenLight, 0.9f, 3.5f);
        light.IsFixed = false;

        pack.Add<ClipPlayer>(player => player.PlaysOnEnable = true).Add(new AnimationClip("Idle", loops: true)
            .Turn("", AnimationClip.Curves(Curve.Linear, (0, Vector3.Zero), (6, new Vector3(0, 360, 0))))
            .Move("", (0, new(0, 0.85f, 0)), (1.5f, new(0, 0.93f, 0)), (3, new(0, 0.85f, 0)), (4.5f, new(0, 0.93f, 0)), (6, new(0, 0.85f, 0))));
        var touch = pack.Add<BoxCollider>(collider => (collider.Size, collider.IsTrigger) = (new Vector3(0.9f, 1.6f, 0.9f), true));
        pack.Add<Health>(health => (health.m_boxCollider, health.m_light, health.m_animComp) = (touch, light, pack.Get<ClipPlayer>()));
        return place;
    }

    /// <summary>A bowl of water that heals players beside it until it is used up.</summary>
    /// <param name="low">With the other corner: where it heals, if that is more than a step around it.</param>
    public static SceneObject Font(SceneObject parent, Vector3 at, float yaw = 0, Vector3? low = null, Vector3? high = null)
    {
        var font = parent.Group("Font", at, yaw);
        font.Solid("Bowl", Forms.Turned("Bowl", 28, new(0.001f, 0.56f), new(0.14f, 0.58f), new(0.28f, 0.66f), new(0.36f, 0.78f), new(0.42f, 0.85f), new(0.46f, 0.82f), new(0.36f, 0.6f), new(0.12f, 0.46f),
            new(0.1f, 0.12f), new(0.26f, 0.04f), new(0.28f, 0)), [Palette.Brass]);
        var full = font.Fine("Water", Forms.Disc(0.415f, 0.02f, 24), [Palette.Green], new Vector3(0, 0.845f, 0));
        var rest = font.Fine("Low water", Forms.Disc(0.34f, 0.02f, 24), [Palette.Green], new Vector3(0, 0.76f, 0));
        var light = font.Shine(new Vector3(0, 1.2f, 0), Palette.GreenLight, 1.2f, 4);
        // The sign of the health bar, seen from afar as long as there is something left.
        var sign = font.Group("Cross", new Vector3(0, 1.25f, 0));
        sign.Fine("Arms", new MeshBuilder().Add(Shapes.Box(0.3f, 0.1f, 0.1f), default).Add(Shapes.Box(0.1f, 0.3f, 0.1f), default).Build("Healing cross", isMeasured: false), [Palette.Green]);
        sign.Add<ClipPlayer>(player => player.PlaysOnEnable = true).Add(new AnimationClip("Turn", loops: true)
            .Turn("", AnimationClip.Curves(Curve.Linear, (0, Vector3.Zero), (8, new Vector3(0, 360, 0)))));

        var sparks = new SceneObject("Sparks", font) { LocalPosition = new Vector3(0, 0.85f, 0), LocalAngles = new Vector3(-90, 0, 0) };
        var rising = sparks.Add<ParticleSystem>(system =>
        {
            (system.Rate, system.Lifetime, system.Speed, system.PlaysAtStart) = (22, new(0.8f, 1.6f), new(0.3f, 0.8f), false);
            (system.Area, system.StartSize, system.EndSize) = (new(0.6f, 0.6f, 0), 0.035f, 0.01f);
            (system.StartColour, system.EndColour) = (Palette.GreenLight, Palette.GreenLight.WithAlpha(0));
        });
        var zone = font.Trigger("Heal area", "HealArea", low ?? new(-1.4f, 0, -1.4f), high ?? new(1.4f, 2, 1.4f));
        zone.Add<HealArea>(heal => (heal.halfStatusObj, heal.emptyStatusObj, heal.lastStatusObj, heal.vfx, heal.light) = (full, rest, sign, rising, light));
        zone.Hum("Player/HealLoop", default, 6, 0.35f, 0.8f);
        return font;
    }
}
