using System.Collections;
using System.Reflection;
using Velorn.Engine.Audio;
using Velorn.Game.Tests;

namespace Velorn.Tests;

/// <summary>Loads every scene and names, by object path, what its author got wrong.</summary>
public sealed class SceneContentTests : GameTest
{
    private const BindingFlags Fields = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    private static readonly HashSet<string> tags =
    [
        "Untagged", "Player", "Interrupteur", "Bloc", "Porte", "Laser", "LightMirror", "Scie", "Lift", "MovingPlatform", "Smasher",
        "Bridge", "Teleporter", "Keycode", "Timer", "Trigger", "DialogTrigger", "Kinematic", "Objective", "ObjectiveMarker",
        "PowerCoreSlot", "MovePlayer", "PushPlayer", "AutoPath", "Destructible", "Pumpkin", "AutoAim", "Gun", "JetPack", "Health",
        "HealArea", "AmmoPack", "ColorPack", "SecretPumpkin", "SecretSanta", "PlayerGun", "Checkpoint", "Tutorial", "FloorType",
        "GrassTile", "SlopeJumpBoost",
    ];

    public static IEnumerable<TheoryDataRow<string>> Scenes()
    {
        using var world = new World();
        GameContent.AddTo(world);
        return [.. world.Scenes.All.Select(scene => new TheoryDataRow<string>(scene.Name))];
    }

    [Theory, MemberData(nameof(Scenes))]
    public void HoldsTogether(string scene)
    {
        GameContent.AddTo(World);
        World.Scenes.Load(scene);
        PassFrames(3);

        var faults = new List<string>();
        foreach (var component in World.All<Component>(includeInactive: true))
            Check(component, faults);
        foreach (var tagged in World.All<Component>(includeInactive: true).Select(component => component.Object).Distinct())
        {
            if (!tags.Contains(tagged.Tag))
                faults.Add($"{tagged.Path}: there is no tag {tagged.Tag}");
        }
        Assert.True(faults.Count == 0, string.Join('\n', faults));
    }

    private static void Check(Component component, List<string> faults)
    {
        for (var type = component.GetType(); type != typeof(Component) && type != null; type = type.BaseType)
        {
            foreach (var field in type.GetFields(Fields))
            {
                var place = $"{component.Path}.{field.Name}";
                var value = field.GetValue(component);
                if (value is IEnumerable list and not string and (Array or IList))
                {
                    foreach (var item in list)
                        CheckValue(item, place, faults);
                }
                else
                {
                    CheckValue(value, place, faults);
                }
            }
        }
    }

    private static void CheckValue(object? value, string place, List<string> faults)
    {
        switch (value)
        {
            case SceneObject thing when !thing.Exists():
            case Component part when !part.Exists():
                faults.Add($"{place}: what it refers to is gone");
                break;
            case AudioClip { Length: 0 } clip:
                faults.Add($"{place}: sound {clip.Name} is missing or empty");
                break;
            case EventList events:
                CheckEvents(events, place, faults);
                break;
        }
    }

    /// <summary>Authored events name their methods as text.</summary>
    private static void CheckEvents(EventList events, string place, List<string> faults)
    {
        var entries = (IEnumerable)typeof(EventList).GetField("entries", Fields)!.GetValue(events)!;
        foreach (var entry in entries)
        {
            var target = entry.GetType().GetProperty("Target")!.GetValue(entry);
            var method = (string)entry.GetType().GetProperty("Method")!.GetValue(entry)!;
            if (target == null || target.GetType().GetMethods(Fields & ~BindingFlags.DeclaredOnly).All(known => known.Name != method))
                faults.Add($"{place}: {target} has no {method}");
        }
    }
}
