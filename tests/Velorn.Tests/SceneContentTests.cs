/*
 * Loads each scene and gathers its faults in one list, so that a single run reports them together.
 * HoldsTogether goes through the fields of every component by reflection: Check finds the values,
 * CheckValue chooses by their kind, and CheckMessage and CheckEvents look up methods that are
 * named only as text. Tags and laser beams are checked on the same loaded world. Two further tests
 * look for text keys written twice and for surfaces that flicker.
 */
using System.Collections;
using System.Reflection;
using Velorn.Game.Tests;
using Velorn.Scenes.Yard;
using Velorn.Templates;

namespace Velorn.Tests;

/// <summary>Loads every scene and names, by object path, what its author got wrong.</summary>
public sealed class SceneContentTests : GameTest
{
    /// <summary>
    /// DeclaredOnly makes Check walk up the base types itself. Without that walk, reflection would
    /// leave out the private fields of base classes.
    /// </summary>
    private const BindingFlags Fields = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    public static IEnumerable<TheoryDataRow<string>> Scenes()
    {
        // A world of its own, needed only for the names, since theory data is asked for without a
        // test instance. The list is filled before the world is disposed.
        using var world = new World();
        AddScenes(world);
        return [.. world.Scenes.All.Select(scene => new TheoryDataRow<string>(scene.Name))];
    }

    [Fact]
    public void EachTextIsWrittenInOnePlace()
    {
        // A line such as "Open = Open the door" gives the key "Open". Lines that begin with # or
        // have no equals sign are passed over.
        var keys = Directory.EnumerateFiles(Path.Combine(Assets.Folder, "Texts"), "English*.txt").Concat(Directory.EnumerateFiles(Path.Combine(Assets.Folder, "Texts", "English")))
            .SelectMany(File.ReadLines).Where(line => !line.StartsWith('#') && line.Contains('=')).Select(line => line.Split('=')[0].Trim());
        Assert.DoesNotContain(keys.CountBy(key => key), one => one.Value > 1);
    }

    [Theory, MemberData(nameof(Scenes))]
    public void HoldsTogether(string scene)
    {
        AddScenes(World);
        World.Scenes.Load(scene);
        PassFrames(3);

        var faults = new List<string>();
        foreach (var component in World.All<Component>(includeInactive: true))
            Check(component, faults);
        // An object appears once for each of its components, so Distinct keeps its tag from being
        // reported several times.
        foreach (var tagged in World.All<Component>(includeInactive: true).Select(component => component.Object).Distinct())
        {
            if (!GameTags.IsKnown(tagged.Tag))
                faults.Add($"{tagged.Path}: there is no tag {tagged.Tag}");
            else if (GameTags.Missing(tagged) is { } missing)
                faults.Add($"{tagged.Path}: the tag {tagged.Tag} promises a {missing.Name}");
        }
        CheckBeams(faults);
        Assert.True(faults.Count == 0, string.Join('\n', faults));
    }

    /// <summary>Two surfaces in one plane: dashed seams on floors, steps, sills, walls and windows.</summary>
    [Theory, MemberData(nameof(Scenes))]
    public void NothingFlickers(string scene)
    {
        AddScenes(World);
        World.Scenes.Load(scene);
        PassFrames(3);
        Assert.Empty(SeamFinder.Find(World));
    }

    /// <summary>No beam reaches the places where players wake up, not even while it rests.</summary>
    private void CheckBeams(List<string> faults)
    {
        Vector3[] places = [.. World.All<CheckpointController>(includeInactive: true).Select(one => (one.Object.FindChild("Spawn") ?? one.Object).Position)];
        foreach (var beam in World.All<Laser_H_Controller>(includeInactive: true).Where(beam => !beam.isMine).Select(beam => beam.Object))
        {
            // A beam ends at the first ground it meets, or after 60 if it meets none.
            var length = World.Physics.RayCast(beam.Position, beam.Forward, 60, out var end, GameLayers.Ground, hitTriggers: false) ? end.Distance : 60;
            foreach (var place in places)
            {
                // The point of the beam nearest to the place. If the beam is 10 long and the place
                // lies 12 along it, the clamp gives the beam's end; if the place lies behind it,
                // the beam's start.
                var nearest = beam.Position + beam.Forward * Math.Clamp(Vector3.Dot(place - beam.Position, beam.Forward), 0, length);
                // Distance on the ground and difference in height are judged apart, so a beam well
                // above a sleeper's head is no fault.
                if (((nearest - place) * new Vector3(1, 0, 1)).Length() < Lasers.Danger && MathF.Abs(nearest.Y - place.Y) < PlayerTemplate.Height)
                    faults.Add($"{beam.Path} reaches whoever wakes at {place}");
            }
        }
    }

    private static void AddScenes(World world)
    {
        GameContent.AddTo(world);
        world.Scenes.Add(GameScene.DeviceYard, () => new DeviceYard());
    }

    private static void Check(Component component, List<string> faults)
    {
        if (component is COMPONENT_Messenger message)
            CheckMessage(message.target, message.methodName, component.Path, faults);
        // Goes from the component's own type up to Component, whose own fields are left out.
        for (var type = component.GetType(); type != typeof(Component) && type != null; type = type.BaseType)
        {
            foreach (var field in type.GetFields(Fields))
            {
                var place = $"{component.Path}.{field.Name}";
                var value = field.GetValue(component);
                // Only arrays and lists are opened, and one level deep; a list within a list
                // reaches CheckValue whole and matches no case there. Strings are enumerable too
                // and must stay in one piece.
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
        // A null matches no case, so a field that was never set is no fault; one whose object has
        // been destroyed is.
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
            case Messenger message:
                CheckMessage(message.target, message.methodName, place, faults);
                break;
            // Most strings are not text keys, so the field's name decides: only places that end in
            // one of these two names are looked up among the texts.
            case string line when place.EndsWith($".{nameof(TriggerScript.dialogToActivate)}") || place.EndsWith($".{nameof(Game.Narrative.Recording.dialogs)}"):
                if (!World.Current.Texts.Has(line))
                    faults.Add($"{place}: there are no words for {line}");
                break;
        }
    }

    /// <summary>
    /// An empty operation needs only a target. Otherwise one component on the target with a method
    /// of that name is enough.
    /// </summary>
    private static void CheckMessage(SceneObject? target, string operation, string place, List<string> faults)
    {
        if (target == null)
            faults.Add($"{place}: the message has no target");
        else if (operation.Length > 0 && !target.Components.Any(component => HasOperation(component, operation)))
            faults.Add($"{place}: nothing on {target.Path} answers {operation}");
    }

    /// <summary>
    /// Without DeclaredOnly inherited methods count too, though not the private ones of base
    /// classes. Only names are compared, not parameters.
    /// </summary>
    private static bool HasOperation(object target, string name) =>
        target.GetType().GetMethods(Fields & ~BindingFlags.DeclaredOnly).Any(known => known.Name == name);

    /// <summary>Authored events name their methods as text.</summary>
    private static void CheckEvents(EventList events, string place, List<string> faults)
    {
        // The entries and their Target and Method are reached by name. Renaming any of them in the
        // game compiles, but makes this check throw.
        var entries = (IEnumerable)typeof(EventList).GetField("entries", Fields)!.GetValue(events)!;
        foreach (var entry in entries)
        {
            var target = entry.GetType().GetProperty("Target")!.GetValue(entry);
            var method = (string)entry.GetType().GetProperty("Method")!.GetValue(entry)!;
            // Unlike an unset field, an event entry without a target is a fault.
            if (target == null || !HasOperation(target, method))
                faults.Add($"{place}: {target} has no {method}");
        }
    }
}
