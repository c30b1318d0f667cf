namespace Velorn.Game.Player;

/// <summary>A short tap on a switch, a cube or the taser uses it.</summary>
internal sealed class Taps(Controls player)
{
    /// <summary>In seconds.</summary>
    private const float Longest = 0.5f;

    /// <summary>How near to a thing a tap still means it, as a part of the screen's height.</summary>
    private const float Beside = 0.16f;

    /// <summary>How far the finger may move, in pixels.</summary>
    private const float Drift = 15;

    /// <summary>
    /// The touched object, where, and the time since the touch began, for each finger: one taps while another one looks.
    /// </summary>
    private readonly Dictionary<int, (SceneObject Target, Vector2 Place, float Seconds)> begun = [];

    public void Take(in Touch touch)
    {
        // A touch on the joystick or a button doesn't count for what lies behind it. Another finger may hold the jump button meanwhile.
        if (touch.Phase == TouchPhase.Began && player.World.Interface.ObjectAt(touch.Before, PointerKind.Touch) == null
            && !player.fingers.IsOnFixedJoystick(touch.Before) && Find(touch.Before) is { } found)
            begun[touch.Finger] = (found, touch.Before, 0);
        else if (touch.IsOver && begun.Remove(touch.Finger, out var tap) && tap.Target.Exists()
            && Vector2.Distance(touch.Position, tap.Place) < Drift && tap.Seconds <= Longest && !player.control.IsWatching
            && player.control.MayAct && Find(touch.Position) == tap.Target && CanBeTapped(tap.Target))
            Use(tap.Target);
    }

    /// <summary>A tap ends when the finger stays too long or moves.</summary>
    public void Age(in Touch touch)
    {
        if (!begun.TryGetValue(touch.Finger, out var tap))
            return;
        tap.Seconds += player.World.Time.Delta;
        if (tap.Seconds > Longest || player.buttons.TogglesTaser || Vector2.Distance(touch.Position, tap.Place) > Drift)
            begun.Remove(touch.Finger);
        else
            begun[touch.Finger] = tap;
    }

    public void Cancel() => begun.Clear();

    private SceneObject? Find(Vector2 point)
    {
        var hit = FindAt(point);
        return CanBeTapped(hit) ? hit : FindBeside(point) ?? hit;
    }

    private static bool CanBeTapped(SceneObject? thing) => thing is { Tag: "Interrupteur" or "Bloc" or "PlayerGun" };

    /// <summary>What he carries, or else what has the prompt: small things and their signs are meant by a tap near them.</summary>
    private SceneObject? FindBeside(Vector2 point)
    {
        var meant = player.belongings.Cube.Exists() ? player.belongings.Cube.Object
            : ActivableController.activeCube.Exists() ? ActivableController.activeCube.Object
            : player.activableController?.GetActiveSwitchScript() is { activationIcon: true } lever ? lever.Object : null;
        if (!CanBeTapped(meant))
            return null;
        var seen = player.view.Camera.WorldToScreen(meant!.Position);
        return seen.Z > 0 && Vector2.Distance(new(seen.X, seen.Y), point) < Beside * player.World.Display.Height ? meant : null;
    }

    private SceneObject? FindAt(Vector2 point)
    {
        // A taser that was put away is still there, below the view, but hides nothing.
        var layers = player.gunController is { m_isAiming: true } ? GameLayers.Tapped : GameLayers.Tapped & ~(1 << GameLayers.Taser);
        if (player.activableController is not { } finder || !finder.Exists()
            || !player.World.Physics.RayCast(player.view.Camera.ScreenRay(point), finder.interactionDistance, out var hit, layers))
            return null;
        if (hit.Object.Name == "AdditionalInteractionCollider")
            return hit.Object.Parent ?? hit.Object;
        // A tap may miss by as much as the crosshair. Things that only react to shots can't be tapped.
        var (lever, cube, slot) = ActivableController.Resolve(hit.Object);
        // A slot stands for what is in it, or about to be put there.
        if (slot is { isLocked: false })
            cube = slot.m_activePowerCore.Exists() ? slot.m_activePowerCore : player.belongings.Cube;
        // With his hands full he can take nothing else, so he means to put down what he carries.
        else if (cube != null && player.belongings.Cube.Exists())
            cube = player.belongings.Cube;
        return lever is { laserOnly: true } ? null : cube?.Object ?? lever?.Object ?? hit.Object;
    }

    private void Use(SceneObject tapped)
    {
        if (tapped.Get<BlocScript>() is { } cube)
            player.activableController!.Interact(player, cube);
        else
            tapped.SendUpwards("FingerHit");
        if (Controls.IsAimHelped && Controls.currentlyAutoAiming)
            player.aimAssist.Leave();
        player.jumpKey.Forget();
        player.fingers.ForgetLook();
        Cancel();
    }
}
