using static Velorn.Game.Devices.SequenceSwitchController.SwitchType;

namespace Velorn.Scenes.Yard;

/// <summary>Five pipes that must be played in the order of the masts on the wall, from the lowest to the highest.</summary>
internal sealed class OrganBay : Bay
{
    private static readonly SequenceSwitchController.SwitchType[] order = [BLUE, WHITE, GREEN, CYAN, YELLOW];

    public override void Build(SceneObject bay)
    {
        Floor(bay);
        Wall.Build(bay, "Cross wall", new(-Width / 2, 8), new(Width / 2, 8), 0, Height, Palette.Bone, Wall.Thickness, Doorway.Opening(1.2f));
        Doorway.Build(bay, new(-2.8f, 0, 8));
        var console = Sequences.Console(bay, new(-0.9f, 1.5f, 7.85f), 180, order, Doors.Sliding(bay, new(-2.8f, 0, 8)).Object).ShowingColours();
        int[] places = [2, 0, 4, 1, 3];
        foreach (var (i, type) in order.Index())
        {
            console.Pipe(bay, new(places[i] * 1.1f - 2.2f, 0, 4.6f), 180, type, i * 3);
            var mast = 1 + i * 0.55f;
            bay.Detail("Mast", Shapes.Box(0.04f, mast, 0.04f), Palette.Casing, new(places[4 - i] * 0.75f + 0.4f, mast / 2, 7.7f));
            bay.Detail("Flag", Shapes.Box(0.45f, 0.3f, 0.02f), Sequences.ColourOf(type), new(places[4 - i] * 0.75f + 0.64f, mast - 0.15f, 7.7f));
        }
    }
}
