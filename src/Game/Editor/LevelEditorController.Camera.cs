namespace Velorn.Game.Editor;

/// <summary>The editor's camera: keys move it, the right button rotates it, and the wheel zooms to what is under the pointer.</summary>
public sealed partial class LevelEditorController
{
    /// <summary>Metres a second, and the seconds until the full speed is reached, so that a short press moves little.</summary>
    private const float FlyingSpeed = 50, RisingSpeed = 30, FullAfter = 0.6f;

    /// <summary>Degrees for each pixel.</summary>
    private const float LookSpeed = 0.1f, OrbitSpeed = 0.2f;

    /// <summary>Each step of the wheel covers this part of the distance to the pointer.</summary>
    private const float ZoomPart = 1 / 6f;

    private Vector3 flight;
    private bool isHeldFromPlay;
    private Vector3 orbitPoint;

    private void StepCamera()
    {
        var (eye, mouse, keys) = (topViewCam.Object, World.Input.Mouse, World.Input.Keyboard);
        if (mouse.IsHeld(MouseButton.Right))
            TurnAbout(eye.Position, mouse.Motion * LookSpeed);
        if (keys.WasPressed(Key.LeftAlt))
            orbitPoint = World.Physics.RayCast(eye.Position, eye.Forward, Reach, out var ahead, placementMask, hitTriggers: false) ? ahead.Point : eye.Position + eye.Forward * 20;
        else if (keys.IsHeld(Key.LeftAlt))
            TurnAbout(orbitPoint, mouse.Motion * OrbitSpeed);
        var before = eye.Position;
        if (mouse.Wheel.Y != 0 && !isOverUI && hitsSomething && !keys.IsHeld(Key.LeftControl) && !keys.IsHeld(Key.Space))
            eye.Position += (below.Point - eye.Position) * Math.Clamp(mouse.Wheel.Y * ZoomPart, -0.5f, 0.5f);
        Fly(eye);
        StayNear(before);
    }

    /// <summary>Takes a step back that would lose the level: further away from it, and without any of it in sight.</summary>
    private void StayNear(Vector3 before)
    {
        const float Lowest = 0.5f, Highest = 100;
        var eye = topViewCam.Object;
        if (eye.Position == before || objectsPlaced.Count == 0)
            return;
        var (least, most) = BuiltArea();
        var height = Math.Clamp(eye.Position.Y, MathF.Min(before.Y, Lowest), MathF.Max(before.Y, most.Y + Highest));
        eye.Position = eye.Position with { Y = height };
        if (Away(eye.Position) > Away(before) && !objectsPlaced.Values.Any(info => IsInSight(info.position)))
            eye.Position = before;

        float Away(Vector3 place) => Vector3.Distance(place, ((least + most) / 2) with { Y = place.Y });
    }

    /// <summary>Not just at the edge of the picture.</summary>
    private bool IsInSight(Vector3 place)
    {
        const float Edge = 0.1f;
        var (seen, display) = (topViewCam.WorldToScreen(place), World.Display);
        return seen.Z > 0 && MathF.Abs(seen.X / display.Width - 0.5f) < 0.5f - Edge && MathF.Abs(seen.Y / display.Height - 0.5f) < 0.5f - Edge;
    }

    private (Vector3 Least, Vector3 Most) BuiltArea()
    {
        var (least, most) = (playerStart, playerStart);
        foreach (var info in objectsPlaced.Values)
            (least, most) = (Vector3.Min(least, info.position), Vector3.Max(most, info.position));
        return (least, most);
    }

    /// <summary>Looks at the middle of the level from above, if it was left from too far away to see it.</summary>
    private void ShowLevel()
    {
        const float Far = 60, Nearest = 22, Farthest = 120;
        var eye = topViewCam.Object;
        var (least, most) = BuiltArea();
        if (eye.Position.Y > 0 && Vector3.Distance(eye.Position, Vector3.Clamp(eye.Position, least, most) with { Y = eye.Position.Y }) < Far)
            return;
        eye.Rotation = Angles.FromEuler(50, 0, 0);
        eye.Position = (least + most) / 2 - eye.Forward * Math.Clamp(Vector3.Distance(least, most), Nearest, Farthest);
    }

    private void Fly(SceneObject eye)
    {
        var wish = World.Interface.IsTyping ? default : new Vector3(Axis(Key.D, Key.A), Axis(Key.E, Key.Q), Axis(Key.W, Key.S));
        // Keys that the player still holds from walking don't move it.
        isHeldFromPlay &= wish != default;
        if (isHeldFromPlay)
            wish = default;
        var most = Time.Delta / FullAfter;
        flight = wish == default ? default : new(Ease(flight.X, wish.X), Ease(flight.Y, wish.Y), Ease(flight.Z, wish.Z));
        // Over the plan, however steeply he looks at it.
        var ahead = Vector3.Normalize(Vector3.Cross(eye.Right, Vector3.UnitY));
        eye.Position += (eye.Right * flight.X + ahead * flight.Z) * (FlyingSpeed * Time.Delta) + Vector3.UnitY * (flight.Y * RisingSpeed * Time.Delta);

        float Axis(Key more, Key less) => (World.Input.Keyboard.IsHeld(more) ? 1 : 0) - (World.Input.Keyboard.IsHeld(less) ? 1 : 0);

        float Ease(float from, float to) => to == 0 ? 0 : MathF.Sign(from) == -MathF.Sign(to) ? 0 : from + Math.Clamp(to - from, -most, most);
    }

    private void TurnAbout(Vector3 middle, Vector2 degrees)
    {
        var eye = topViewCam.Object;
        // Limits the pitch, so that the view does not turn upside down.
        var pitch = Math.Clamp(MathF.Asin(Math.Clamp(-eye.Forward.Y, -1, 1)) * Angles.ToDegrees - degrees.Y, -85, 89);
        var rotation = Angles.FromEuler(pitch, MathF.Atan2(eye.Forward.X, eye.Forward.Z) * Angles.ToDegrees + degrees.X, 0);
        var away = Vector3.Transform(eye.Position - middle, Quaternion.Conjugate(eye.Rotation));
        eye.SetPose(middle + Vector3.Transform(away, rotation), rotation);
    }
}
