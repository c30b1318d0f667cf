namespace Velorn.Engine.Scenes;

public sealed partial class World
{
    /// <summary>Runs one frame, with or without a window. The time is in real seconds.</summary>
    public void Advance(float realFrameTime)
    {
        Time.BeginFrame(realFrameTime);
        Input.Advance(Time.RealDelta);
        RunStarts();
        while (Time.TakeFixedStep())
        {
            Physics.BeginStep();
            Phases.Run(Phase.FixedStep);
            RunStarts();
            Physics.Step(Clock.FixedStep);
        }
        Interface.ReadInput();
        Physics.Show(Time.StepFraction);
        Background.Advance();
        Files.Advance();
        Phases.Run(Phase.Frame);
        Calls.Advance();
        Routines.Advance(endOfFrame: false);
        RunStarts();
        Phases.Run(Phase.Animate);
        Phases.Run(Phase.LateFrame);
        Routines.Advance(endOfFrame: true);
        Destruction.Run();
        Stage.Look(Time.RealDelta);
        Interface.Arrange();
        Scenes.Advance();
        Sound.Advance(Time.RealDelta);
    }

    /// <summary>Whoever runs the frames must stop then and call the quit hooks.</summary>
    public bool HasQuit { get; private set; }

    /// <summary>Ends the game after this frame. Thread-safe.</summary>
    public void Quit() => HasQuit = true;

    public void TellFocus(bool focused)
    {
        Display.IsFocused = focused;
        TellAll(component => component.OnFocus(focused));
    }

    public void TellPause(bool paused) => TellAll(component => component.OnPause(paused));

    public void TellQuit()
    {
        TellAll(component => component.OnQuit());
        Files.Wait();
        Preferences.Flush();
    }

    private void TellAll(Action<Component> hook)
    {
        foreach (var component in All<Component>())
        {
            if (!component.Exists())
                continue;
            try
            {
                hook(component);
            }
            catch (Exception error)
            {
                Log.ErrorAt(component.Path, error);
            }
        }
    }
}
