/*
 * Calls the phase hooks of enabled components, with one list for each phase. Lifecycle adds a
 * component on enabling and removes it on disabling; Run walks a list in the order of joining.
 * Removal only leaves a null, so positions hold still during a run, and the next run of that phase
 * closes the gaps first.
 */
namespace Velorn.Engine.Scenes;

/// <summary>
/// The values index the lists, the holes and each component's PhaseSlots, so a new phase also needs
/// a higher PhaseCount and another list.
/// </summary>
internal enum Phase { FixedStep, Frame, Animate, LateFrame, Draw }

/// <summary>
/// The components that take part in each phase. A component that leaves while its phase runs is skipped; one
/// that joins waits for the next round.
/// </summary>
internal sealed class PhaseLists
{
    public const int PhaseCount = 5;

    private const int None = 0;

    private readonly List<Component?>[] lists = [[], [], [], [], []];
    private readonly int[] holes = new int[PhaseCount];

    public void Add(Component component)
    {
        var type = ComponentType.Of(component);
        for (var phase = 0; phase < PhaseCount; phase++)
        {
            if (!type.HasPhase[phase] || component.PhaseSlots[phase] != None)
                continue;
            lists[phase].Add(component);
            // The count after adding is the index plus one, which keeps zero free for None.
            component.PhaseSlots[phase] = lists[phase].Count;
        }
    }

    public void Remove(Component component)
    {
        for (var phase = 0; phase < PhaseCount; phase++)
        {
            var slot = component.PhaseSlots[phase];
            if (slot == None)
                continue;
            lists[phase][slot - 1] = null;
            component.PhaseSlots[phase] = None;
            holes[phase]++;
        }
    }

    public void Run(Phase phase)
    {
        CloseHoles((int)phase);
        var list = lists[(int)phase];
        // Taken before the loop, so a component that a hook disables and enables again lands
        // beyond it and isn't called twice in a round.
        var count = list.Count;
        for (var i = 0; i < count; i++)
        {
            var component = list[i];
            // Skips holes as well as components that are enabled but not started.
            if (component is not { IsStarted: true })
                continue;
            try
            {
                switch (phase)
                {
                    case Phase.FixedStep: component.OnFixedStep(); break;
                    case Phase.Frame: component.OnFrame(); break;
                    case Phase.Animate: component.OnAnimate(); break;
                    case Phase.LateFrame: component.OnLateFrame(); break;
                    default: component.World.Interface.Immediate.Run(component); break;
                }
            }
            catch (Exception error)
            {
                Log.ErrorAt($"{component.Path} in {phase}", error);
            }
        }
    }

    private void CloseHoles(int phase)
    {
        if (holes[phase] == 0)
            return;
        var list = lists[phase];
        var kept = 0;
        for (var i = 0; i < list.Count; i++)
        {
            var component = list[i];
            if (component == null)
                continue;
            // From A, null, C, the last moves to index 1 and its slot drops from 3 to 2.
            list[kept++] = component;
            component.PhaseSlots[phase] = kept;
        }
        list.RemoveRange(kept, list.Count - kept);
        holes[phase] = 0;
    }
}
