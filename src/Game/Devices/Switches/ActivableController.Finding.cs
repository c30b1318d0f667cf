namespace Velorn.Game.Devices;

/// <summary>What can be used in, beside and below the line of sight.</summary>
public sealed partial class ActivableController
{
    /// <summary>How far behind a carryable thing's middle the line of sight is checked, in metres.</summary>
    private const float BehindMiddle = 0.5f;

    /// <summary>So near, it is enough to see the upper half of a cube that stands higher than the eye.</summary>
    private const float OverAnEdge = 3.2f;

    /// <summary>The distance from the eye to a cube at the player's feet, or one step away.</summary>
    private const float ArmsLength = 2.4f;

    /// <summary>Where a carryable thing is offered if there is nothing else: how far away and beside the line of sight, in metres, and how far from the view's middle, in degrees.</summary>
    private const float StepAway = 4, StepAside = 1.2f, WellInView = 28;

    /// <summary>Right before a slot, what is in it may be at the view's edge: so many degrees from its middle, and metres away.</summary>
    private const float AtEdge = 52, BeforeSlot = 1.7f;

    /// <summary>Metres and degrees within which he has not clearly left what was offered to him.</summary>
    private const float StillThere = 0.3f, StillTurned = 8;

    private readonly Collider[] near = new Collider[64];

    /// <summary>The level's slots for tablets.</summary>
    private List<PowerCoreController>? slots;

    /// <summary>Degrees down and to the right of the view, for cubes on the ground.</summary>
    private static readonly (float Down, float Right)[] below = [(10, 0), (22, 0), (22, -12), (22, 12)];

    /// <summary>The same, for what stands right before his feet.</summary>
    private static readonly (float Down, float Right)[] atFeet = [(32, 0), (34, -16), (34, 16), (44, 0), (44, -20), (44, 20)];

    /// <summary>For switches on stands that one is right in front of, or beside: they are below the view, or at its edge.</summary>
    private static readonly (float Down, float Right)[] atHand =
        [(22, 0), (34, 0), (22, -14), (22, 14), (36, -20), (36, 20), (22, -28), (22, 28), (46, 0), (40, -38), (40, 38)];

    /// <summary>The same, after what he looks at.</summary>
    private static readonly (float Down, float Right)[] inSightOrAtHand = [default, .. atHand];

    /// <summary>For switches on walls, level with the view, that he looks slightly past. The nearer they are, the further aside they seem.</summary>
    private static readonly (float Down, float Right)[] atWall = [(5, -14), (5, 14), (5, -22), (5, 22), (5, -30), (5, 30)];

    /// <summary>How far away those are, in metres.</summary>
    private const float BeforeWall = 2.8f;

    /// <summary>For whoever looks down at his feet, what stands before him is above the view's middle. That comes first.</summary>
    private static readonly (float Down, float Right)[] beforeFeet =
        [(-14, 0), (-24, 0), (-34, 0), (-14, -16), (-14, 16), (-26, -18), (-26, 18), (0, -16), (0, 16), (0, -28), (0, 28), .. atHand];

    /// <summary>Steeper than this, he looks at his feet: degrees below the horizon.</summary>
    private const float LooksAtFeet = 45;

    /// <summary>Further directions to try, nearest first, so that small things need no exact aim.</summary>
    private static readonly (float Down, float Right)[] beside = [.. Ring(2.5f, 6), .. Ring(5, 10)];

    /// <summary>Prefers what already has the prompt, until the view has clearly left it.</summary>
    private (InterrupteurController?, BlocScript?) FindBeside(SceneObject eye)
    {
        (InterrupteurController?, BlocScript?) first = default;
        foreach (var aside in beside)
        {
            if (!LookAside(eye, aside, interactionDistance, out var hit))
                continue;
            var (lever, cube) = FindUsable(hit, eye.Position);
            if (cube is { canBeUsed: true } && cube == activeCube || lever is { activationIcon: true } && lever == activeSwitchScript)
                return (lever, cube);
            if (first == default && (cube is { canBeUsed: true } || lever is { canBeUsed: true, laserOnly: false }))
                first = (lever, cube);
        }
        return first;
    }

    /// <summary>A press is meant for that one then, which is out of reach, and not for the one he looked at before.</summary>
    private bool AimsAtAnotherFarAway(SceneObject eye)
    {
        foreach (var aside in beside.Prepend(default))
        {
            if (LookAside(eye, aside, FarthestAim, out var hit) && Resolve(hit.Object) is ({ canBeUsed: true } distant, _, _) && distant != left.Lever)
                return true;
        }
        return false;
    }

    private static IEnumerable<(float, float)> Ring(float degrees, int count)
    {
        for (var i = 0; i < count; i++)
        {
            var (sin, cos) = MathF.SinCos(MathF.Tau * i / count);
            yield return (degrees * cos, degrees * sin);
        }
    }

    /// <summary>What was just put down is below the view but can be picked up again.</summary>
    private BlocScript? FindBelow(SceneObject eye, (float Down, float Right)[] directions)
    {
        foreach (var aside in directions)
        {
            if (LookAside(eye, aside, ArmsLength, out var hit)
                && Resolve(hit.Object) is (null, { canBeUsed: true } cube, null) && !IsStoodOn(cube) && IsInPicture(cube) && IsInView(cube, eye.Position))
                return cube;
        }
        return null;
    }

    /// <summary>Nobody means to take what he does not see: its middle, or that of its upper side, is in the picture.</summary>
    private bool IsInPicture(BlocScript cube)
    {
        var (eye, middle) = (controlScript!.view.Camera, cube.Object.Position);
        return eye.Frames(middle) || eye.Frames(middle + new Vector3(0, HalfHeight(cube), 0));
    }

    private static float HalfHeight(BlocScript cube) => cube.m_boxCollider is { } shape ? shape.Size.Y * cube.Object.WorldScale.Y / 2 : 0;

    /// <summary>Nobody means to pull away what he stands on, unless he looks right at it.</summary>
    private bool IsStoodOn(BlocScript cube) => controlScript!.ground.Object == cube.Object;

    /// <summary>What is near enough to be taken and well in view, although no other direction meets it: the one nearest to the view's middle.</summary>
    private BlocScript? FindInView(SceneObject eye)
    {
        var (best, least) = ((BlocScript?)null, float.MaxValue);
        var count = World.Physics.BoxOverlaps(eye.Position, new Vector3(StepAway), Quaternion.Identity, near, m_layer, hitTriggers: false);
        foreach (var thing in near.AsSpan(0, count))
        {
            var way = thing.Object.Position - eye.Position;
            if (way.Length() < StepAway && Angles.Between(way, eye.Forward) is var off && off < least
                && thing.Object.Get<BlocScript>() is { canBeUsed: true } cube && IsBefore(cube, way, off) && !IsStoodOn(cube) && IsInView(cube, eye.Position))
                (best, least) = (cube, off);
        }
        return best ?? FindTablet(eye);

        bool IsBefore(BlocScript cube, Vector3 way, float off) =>
            off < WellInView && Vector3.Cross(way, eye.Forward).Length() < StepAside
            || off < AtEdge && way.Length() < BeforeSlot && cube.IsInsertedInPowerCoreSlot();
    }

    /// <summary>A tablet is taken out of its slot from as far as it is put in.</summary>
    private BlocScript? FindTablet(SceneObject eye)
    {
        slots ??= World.All<PowerCoreController>(includeInactive: true).FindAll(slot => slot.isTabletSlot);
        foreach (var slot in slots)
        {
            if (slot.Exists() && slot is { isLocked: false, m_activePowerCore: { canBeUsed: true, Object.ActiveInHierarchy: true } tablet } && tablet.IsTabletInReach(eye))
                return tablet;
        }
        return null;
    }

    /// <summary>Whoever stands at a switch need not look down at it.</summary>
    private InterrupteurController? FindAtHand(SceneObject eye)
    {
        var looksAtFeet = eye.Forward.Y < -MathF.Sin(LooksAtFeet * Angles.ToRadians);
        // What stands free is not meant by whoever looks past it.
        return Find(looksAtFeet ? beforeFeet : atHand, ArmsLength) ?? (Find(atWall, BeforeWall) is { isUsedFromAllSides: false } lever ? lever : null);

        InterrupteurController? Find((float Down, float Right)[] directions, float reach)
        {
            foreach (var aside in directions)
            {
                if (LookAside(eye, aside, reach, out var hit)
                    && Resolve(hit.Object) is ({ canBeUsed: true, busy: false, laserOnly: false } lever, null, null) && IsInView(lever, eye.Position))
                    return lever;
            }
            return null;
        }
    }

    /// <summary>
    /// At the edge of the view, the last sway of a step would take the prompt away before he can press: it stays until he clearly
    /// turns or walks away.
    /// </summary>
    private bool IsStillOffered(SceneObject eye) =>
        activeSwitchScript is { activationIcon: true, canBeUsed: true, Object.ActiveInHierarchy: true } lever
        && PlaceOf(lever, eye) is var now && now.Distance < offeredAt.Distance + StillThere && now.Aside < offeredAt.Aside + StillTurned && IsInView(lever, eye.Position);

    private static (float Distance, float Aside) PlaceOf(InterrupteurController lever, SceneObject eye)
    {
        var way = lever.Object.Position - eye.Position;
        return (way.Length(), Angles.Between(way, eye.Forward));
    }

    /// <summary>What he stands at and may try although it does not work yet.</summary>
    private InterrupteurController? FindDead(SceneObject eye)
    {
        foreach (var aside in inSightOrAtHand)
        {
            // What he looks at answers as far as it will work from later.
            if (LookAside(eye, aside, aside == default ? interactionDistance : ArmsLength, out var hit)
                && Resolve(hit.Object) is ({ AnswersInVain: true } lever, null, null))
                return lever;
        }
        return null;
    }

    private bool LookAside(SceneObject eye, (float Down, float Right) degrees, float reach, out CastHit hit)
    {
        var way = Vector3.Transform(Vector3.UnitZ, eye.Rotation * Angles.FromEuler(degrees.Down, degrees.Right, 0));
        return World.Physics.RayCast(eye.Position, way, reach, out hit, m_layer);
    }

    /// <summary>Carryable things have priority over switches.</summary>
    private (InterrupteurController?, BlocScript?) FindUsable(CastHit seen, Vector3 eye)
    {
        var (lever, cube, slot) = Resolve(seen.Object);
        // With the eyes on its body, it is in view however much of it is hidden.
        if (cube != null && !(seen.Object == cube.Object ? Vector3.Distance(eye, seen.Object.Position) <= cube.reach : IsInView(cube, eye)))
            cube = null;
        if (slot is { isLocked: false } && slot.m_activePowerCore.Exists())
            cube = slot.m_activePowerCore;

        // The same holds for a switch: of a large one, the middle may be hidden.
        var isSeen = lever != null && (IsInView(lever, eye) || !seen.Collider.IsTrigger && Meets(lever, eye, eye + (seen.Point - eye) * 1.01f));
        return cube != null ? (null, cube) : (isSeen ? lever : null, null);
    }

    /// <summary>The switch, carryable thing or slot that an object belongs to.</summary>
    internal static (InterrupteurController?, BlocScript?, PowerCoreController?) Resolve(SceneObject seen)
    {
        var (lever, cube) = (seen.Get<InterrupteurController>(), seen.Get<BlocScript>());
        if (lever != null || cube != null || seen.Parent is not { } parent)
            return (lever, cube, null);
        if (seen.Name.Contains("Occluder") || seen.Name.Contains("Approach") || seen.Name.Contains("Proximity"))
            return default;
        return parent.Tag switch
        {
            "Bloc" => (null, parent.Get<BlocScript>(), null),
            "PowerCoreSlot" => (null, null, parent.Get<PowerCoreController>()),
            _ => (parent.Get<InterrupteurController>(), null, null),
        };
    }

    private bool IsInView(InterrupteurController lever, Vector3 eye)
    {
        var name = lever.Object.Name;
        if (lever.isUsedFromAllSides || lever.requiresBlowTorch || name == "BlowTorch" || name.Contains("Cuttable") || name.Contains("Generator")
            || name.Contains("Pupitre"))
            return true;
        return Meets(lever, eye, lever.Object.Position);
    }

    private bool Meets(InterrupteurController lever, Vector3 eye, Vector3 place) =>
        World.Physics.LineCast(eye, place, out var hit, m_visibilityLayer, hitTriggers: false)
        && (hit.Object == lever.Object || hit.Object.Parent == lever.Object);

    private bool IsInView(BlocScript cube, Vector3 eye)
    {
        var middle = cube.Object.Position;
        if (Vector3.Distance(eye, middle) > cube.reach)
            return false;
        return Sees(middle) || Vector3.Distance(eye, middle) < OverAnEdge && Sees(middle + new Vector3(0, HalfHeight(cube) * 0.9f, 0));

        bool Sees(Vector3 part)
        {
            var behind = part + Vector3.Normalize(part - eye) * BehindMiddle;
            return World.Physics.LineCast(eye, behind, out var hit, m_visibilityLayer, hitTriggers: false) && hit.Object == cube.Object;
        }
    }
}
