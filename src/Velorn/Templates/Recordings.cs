namespace Velorn.Templates;

/// <summary>What she said once and kept: a small reel that turns in the air until somebody takes it.</summary>
public static class Recordings
{
    /// <summary>One of the fifteen. Its lines are the texts "Recording1_1", "Recording1_2" and so on, its title "Recording1_1_Title".</summary>
    public static Recording Build(SceneObject parent, int number, Vector3 at)
    {
        // The name is also what the save knows it by.
        var place = parent.Group("Recording" + number, at);
        place.Add<BoxCollider>(reach => (reach.Size, reach.IsTrigger) = (new Vector3(0.9f), true));
        var reel = new SceneObject("Mesh", place);
        reel.Moving("Tape", Forms.Disc(0.11f, 0.035f, 28), Palette.Casing, new Vector3(0, 0.0175f, 0));
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            reel.Moving("Flange", Forms.Ring(0.045f, 0.15f, 0.008f, 32), Palette.Brass, new Vector3(0, side * 0.022f + 0.004f, 0));
            // Warm like her voice: what is cyan asks to be pressed or shot.
            reel.Moving("Glow", Forms.Ring(0.03f, 0.042f, 0.012f, 24), Palette.Amber, new Vector3(0, side * 0.022f + 0.006f, 0));
        }
        // A thing this small throws no shadow that one would look for.
        foreach (var part in reel.GetAllInChildren<MeshRenderer>(includeInactive: true))
            part.CastsShadows = false;
        // It moves, and so does its light.
        place.Shine(default, Palette.AmberLight, 0.5f, 2.5f).IsFixed = false;
        return place.Add<Recording>(made => made.dialogs = DialogHolder.LinesOf(place.Name + "_"));
    }
}
