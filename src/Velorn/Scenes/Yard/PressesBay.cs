namespace Velorn.Scenes.Yard;

/// <summary>Three presses, each a little later than the one before.</summary>
internal sealed class PressesBay : Bay
{
    public override void Build(SceneObject bay)
    {
        Floor(bay);
        for (var i = 0; i < 3; i++)
        {
            var press = Presses.Build(bay, new(0, 0, 3 + i * 2.6f), new(3, 1.4f), 3, i * 0.7f);
            if (i == 0)
            {
                var brake = Switches.Pedestal(bay, new(-3.2f, 0, 2), 180, press.Object);
                brake.activated = true;
                Try(brake, () => press.activated);
            }
        }
    }
}
