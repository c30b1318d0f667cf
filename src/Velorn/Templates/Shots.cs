namespace Velorn.Templates;

/// <summary>
/// Cinematics: a clip for the camera, and timed events in the level.
/// <code>
/// level.Shot(Shots.Path("SeeBridge", (0, eye, bridge), (4, eye + Vector3.UnitY, bridge))).At(1.5f, bridgeDoor);
/// </code>
/// It must be started by a trigger record, a switch or an event. Times count from the first picture.
/// </summary>
public static class Shots
{
    /// <summary>A camera path in the parent's space: positions over time, each with the point to look at.</summary>
    public static AnimationClip Path(string name, params ReadOnlySpan<(float Time, Vector3 Eye, Vector3 Target)> keys) =>
        PathOf(name, "", keys);

    /// <summary>The same for a camera below the object that plays the clip.</summary>
    public static AnimationClip PathOf(string name, string camera, params ReadOnlySpan<(float Time, Vector3 Eye, Vector3 Target)> keys)
    {
        var places = new (float, Vector3)[keys.Length];
        var turns = new (float, Vector3)[keys.Length];
        var yaw = 0f;
        for (var i = 0; i < keys.Length; i++)
        {
            var (time, eye, target) = keys[i];
            var way = target - eye;
            // Always the short way round.
            yaw += Angles.Difference(yaw, MathF.Atan2(way.X, way.Z) * Angles.ToDegrees);
            var pitch = -MathF.Atan2(way.Y, MathF.Sqrt(way.X * way.X + way.Z * way.Z)) * Angles.ToDegrees;
            places[i] = (time, eye);
            turns[i] = (time, new Vector3(pitch, yaw, 0));
        }
        return new AnimationClip(name).Move(camera, places).Turn(camera, turns);
    }

    /// <summary>A cinematic named like its clip. By default it can be skipped and repeated.</summary>
    public static KineScript Shot(this SceneObject parent, AnimationClip clip, Action<KineScript>? setup = null) => parent.World.Build(() =>
    {
        var shot = new SceneObject(clip.Name, parent, active: false) { Tag = "Kinematic" };
        shot.Add<Camera>(camera => camera.Enabled = false);
        shot.Add<AudioListener>(ears => ears.Enabled = false);
        // At the position of its first picture, to which the player's view moves.
        shot.Add<ClipPlayer>().Add(clip).Sample();
        return shot.Add(setup);
    });
}
