/*
 * Sets up five kinds of switch, each by way of a local function that makes a dark lamp, builds the
 * switch below it, links the two and registers a check that reads the lamp's state.
 */
namespace Velorn.Scenes.Yard;

/// <summary>The switches themselves, each with a lamp.</summary>
internal sealed class SwitchesBay : Bay
{
    public override void Build(SceneObject bay)
    {
        Floor(bay);
        Try(-2, at => Switches.Button(bay, at + new Vector3(0, 1.2f, Depth - 0.15f), 180));
        Try(0, at => Switches.Lever(bay, at + new Vector3(0, 1.3f, Depth - 0.15f), 180));
        Try(1, at => Switches.Wheel(bay, at + new Vector3(0, 1.3f, Depth - 0.15f), 180));
        Try(-3.2f, at => Switches.Target(bay, at + new Vector3(0, 1.4f, Depth - 0.15f), 180));
        Try(2, at => Switches.Pedestal(bay, at + new Vector3(0, 0, 6), 180));

        void Try(float x, Func<Vector3, InterrupteurController> build)
        {
            var lamp = bay.Group("Lamp", new Vector3(x, 2.6f, Depth - 0.2f));
            lamp.Moving("Glow", Shapes.Sphere(0.14f), Palette.Green);
            lamp.SetActive(false);
            var lever = build(new Vector3(x, 0, 0));
            lever.objectsToActivate = [lamp];
            // Needs "this", as the local function of the same name hides the inherited method.
            this.Try(lever, () => lamp.Active);
        }
    }
}
