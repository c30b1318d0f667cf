namespace Velorn.Templates;

/// <summary>Recordings to collect, as small rotating reels.</summary>
public static class Recordings
{
    /// <summary>One of the fifteen recordings. Its lines are the texts "Recording1_1", "Recording1_2" and so on, its title "Recording1_1_Title".</summary>
    public static Recording Build(SceneObject parent, int number, Vector3 at)
    {
        // The name is part of the save's keys.
        var place = parent.Group("Recording" + number, at);
        place.Add<BoxCollider>(reach => (reach.Size, reach.IsTrigger) = (new Vector3(0.9f), true));
        var reel = new SceneObject("Mesh", place);
        reel.Moving("Tape", Forms.Disc(0.11f, 0.035f, 28), Palette.Casing, new Vector3(0, 0.0175f, 0));
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            // Polished, it would flash as a whole whenever it turns towards a lamp.
            reel.Moving("Flange", Forms.Ring(0.045f, 0.15f, 0.008f, 32), Palette.WornBrass, new Vector3(0, side * 0.022f + 0.004f, 0));
            // Amber, because cyan would suggest that it can be pressed or shot.
            reel.Moving("Glow", Forms.Ring(0.03f, 0.042f, 0.012f, 24), Palette.Amber, new Vector3(0, side * 0.022f + 0.006f, 0));
        }
        // Too small for shadows.
        reel.CastNoShadows();
        // It moves, and so does its light.
        place.Shine(default, Palette.AmberLight, 0.5f, 2.5f).IsFixed = false;
        return place.Add<Recording>(made => made.dialogs = DialogHolder.LinesOf(place.Name + "_"));
    }
}
