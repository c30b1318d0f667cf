namespace Velorn.Scenes.Yard;

/// <summary>Two blades that cross the way half a round apart, one at rest, and a wooden horse that circles.</summary>
internal sealed class SawsBay : Bay
{
    public override void Build(SceneObject bay)
    {
        Floor(bay);
        var first = Saws.Build(bay, new(-2.6f, 0, 2.2f)).Runs(new(2.4f, 0, 2.2f), 2.5f, 1.2f);
        Saws.Build(bay, new(2.4f, 0, 3.9f)).Runs(new(-2.6f, 0, 3.9f), 2.5f, 1.2f);
        var horse = Horses.Build(bay, new(0, 0, 7.3f), 1.8f, 0, speed: 1.6f, poleHeight: Height - 0.2f);
        Try(Brake(3.4f, first), () => first.activated);
        Try(Brake(-3.4f, horse), () => horse.activated);

        InterrupteurController Brake(float x, ScieScript saw)
        {
            var brake = Switches.Pedestal(bay, new(x, 0, 0.7f), 180, saw.Object);
            brake.activated = true;
            return brake;
        }
    }
}
