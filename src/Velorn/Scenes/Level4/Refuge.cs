namespace Velorn.Scenes.Level4;

/// <summary>A place beside the carousel's lane where no horse comes. All places are counted from the carousel's middle.</summary>
/// <param name="Holds">Whether somebody at that place has reached it.</param>
/// <param name="Wakes">Where he is put back after a hit, and what he looks at.</param>
/// <param name="Bowl">Heals him there.</param>
/// <param name="Rope">Closes it after a hit until a horse has passed the angle of the rope's end.</param>
internal sealed record Refuge(Predicate<Vector3> Holds, Vector3 Wakes, Vector3 Looks, HealArea? Bowl = null, SceneObject? Rope = null, float RopeEnd = 0);
