namespace Velorn.Scenes.Yard;

/// <summary>A sheet across the way and a wet floor behind it, each with its switch.</summary>
internal sealed class DeadlyBay : Bay
{
    public override void Build(SceneObject bay)
    {
        Floor(bay);
        var sheet = Deadly.Sheet(bay, new(-0.6f, 1.3f, 3), new(5, 2.4f));
        var floor = Deadly.Floor(bay, new(-3, 0, 4.6f), new(3, 0, 8.4f));
        Try(Lit(3, sheet.Object), sheet.GetState);
        Try(Lit(-3, floor.Object), floor.GetState);

        InterrupteurController Lit(float x, SceneObject target)
        {
            var lever = Switches.Pedestal(bay, new(x, 0, 0.7f), 180, target);
            lever.activated = true;
            return lever;
        }
    }
}
