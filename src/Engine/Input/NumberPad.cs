namespace Velorn.Engine.Input;

/// <summary>
/// Stands for a phone's on-screen number keys: digits and Backspace write, Return finishes, Escape cancels.
/// While it is open those keys reach no action.
/// </summary>
public sealed class NumberPad
{
    private readonly Keyboard keyboard;

    internal NumberPad(Keyboard keyboard) => this.keyboard = keyboard;

    public string Text { get; set; } = "";

    public bool IsActive { get; private set; } = true;

    public bool IsDone { get; private set; }

    public bool WasCancelled { get; private set; }

    public void Close() => IsActive = false;

    internal void Advance()
    {
        foreach (var key in keyboard.Typed)
        {
            keyboard.Take(key);
            switch (key)
            {
                case >= Key.Key0 and <= Key.Key9:
                    Text += (char)('0' + (key - Key.Key0));
                    break;
                case >= Key.Pad0 and <= Key.Pad9:
                    Text += (char)('0' + (key - Key.Pad0));
                    break;
                case Key.Backspace when Text.Length > 0:
                    Text = Text[..^1];
                    break;
                case Key.Return or Key.PadEnter:
                    IsDone = true;
                    Close();
                    return;
                case Key.Escape:
                    WasCancelled = true;
                    Close();
                    return;
            }
        }
    }
}
