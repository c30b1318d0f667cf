/*
 * Colours a sprite at or below its object green on Activate and red on Deactivate, playing the
 * object's sound each time. Only Activate also switches on the object and its first child and ends
 * with ReportToKine.
 */
namespace Velorn.Game.Devices;

/// <summary>A sign that shows whether something is locked.</summary>
public sealed class DoorLock : KineEventTarget
{
    private static readonly Colour green = Colour.FromHex("3CFF3C")!.Value;
    private static readonly Colour red = Colour.FromHex("FF3C3C")!.Value;

    public Sprite? sprite;

    protected override void OnStart() => sprite = Object.GetInChildren<Sprite>(includeInactive: true);

    public override void Activate()
    {
        Object.SetActive(true);
        if (Object.Children.Count > 0)
            Object.Children[0].SetActive(true);
        // Looked up again because Activate may run before OnStart has filled the field.
        sprite = Object.GetInChildren<Sprite>(includeInactive: true);
        Show(green);
        ReportToKine();
    }

    public override void Deactivate() => Show(red);

    public override void DriveBySwitch(InterrupteurController by, bool on) => Show(Object, on);

    private void Show(Colour colour)
    {
        if (sprite.Exists())
            sprite.Colour = colour;
        Get<AudioSource>()?.Play();
    }
}
