namespace Velorn.Templates;

/// <summary>Keypads on walls. A small screen shows the typed digits; using it opens the page.</summary>
public static class Keypads
{
    private const float Width = 0.44f, Height = 0.66f, Depth = 0.07f, Unit = 0.001f;

    /// <summary>From case to frame and screen: nearer to each other, they would flicker from a few metres away; farther, the screen
    /// would hang beside its case when seen aslant.</summary>
    private const float Layer = 0.0035f;

    /// <summary>That of the screen, above the place.</summary>
    private const float Middle = 0.19f;

    /// <summary>
    /// Best mounted 1.3 m high; its z axis points away from the wall. Its housing is dark until its switch, the
    /// page's <see cref="PageConsole.attachedSwitch"/>, is enabled.
    /// </summary>
    /// <param name="code">Up to four digits; none asks for the player's year of birth and accepts any.</param>
    public static KeycodeController Build(SceneObject parent, Vector3 at, float yaw, params int[] code)
    {
        var place = parent.Group("Keypad", at, yaw);
        place.Detail("Case", Shapes.BevelledBox(Width, Height, Depth, 0.018f), Palette.Casing, new Vector3(0, 0, Depth / 2));
        for (var key = 0; key < 12; key++)
            place.Detail("Key", Shapes.BevelledBox(0.09f, 0.075f, 0.018f, 0.008f), Palette.Steel, new Vector3((key % 3 - 1) * 0.115f, 0.045f - key / 3 * 0.098f, Depth));

        // Switches with this name ignore shots. The prompt stands above the middle of the screen.
        var lit = new SceneObject("Button_Keypad", place) { LocalPosition = new Vector3(0, Middle, 0) };
        var frame = new SceneObject("ButtonMesh", lit) { LocalPosition = new Vector3(0, 0, Depth) };
        frame.Add<MeshRenderer>(back => (back.Mesh, back.Material, back.CastsShadows) = (Shapes.Box(Width - 0.06f, 0.18f, 4 * Layer), Palette.Steel, false));
        frame.Fine("CyanPlaneButton", Rim(new Vector2(Width - 0.05f, 0.19f), 0.005f, 6 * Layer), [Palette.Cyan]);
        var screen = ScreenOn(lit, Depth + 3 * Layer);
        var digits = screen.AddLabel("Digits", "", new Vector2(360, 130), new Vector2(13, -14));
        (digits.Font, digits.FontSize, digits.Spacing) = (Theme.DisplayFont, 130, 0.2f);
        var title = screen.AddLabel("Title", "", new Vector2(340, 40), new Vector2(0, 62));
        title.FontSize = 30;
        var opener = Switches.Make(lit, new Vector3(0, -Middle, Depth / 2), new Vector3(Width, Height, Depth + 0.04f), []);
        (opener.defaultKeypadColor, opener.successfulKeypadColor) = (Theme.Cyan, Theme.Green);
        (opener.currentInGameInputWidgetLabel, opener.currentInGameTitleWidgetLabel) = (digits, title);

        var page = KeycodePage.Build(parent).Sounding();
        page.attachedSwitch = lit;
        page.keycode.birthdayInput = code.Length == 0;
        if (code.Length > 0)
            page.keycode.combination = [.. code];
        digits.Text = page.keycode.Display;
        if (code.Length == 0)
            opener.keypadTitle = "KeypadYearTitle";
        title.Object.Add<FormatLabel>(text => text.localizationKey = opener.keypadTitle);
        title.Colour = digits.Colour = Theme.Cyan;
        opener.objectsToActivate = [page.Object];
        return page;
    }

    private static SceneObject ScreenOn(SceneObject housing, float depth)
    {
        var screen = new SceneObject("Screen", housing) { LocalPosition = new Vector3(0, 0, depth), LocalAngles = new Vector3(0, 180, 0), LocalScale = new Vector3(Unit) };
        screen.Add<WorldPage>(page => (page.Width, page.Height, page.Background, page.Glow) = ((Width - 0.07f) / Unit, 170, Theme.Deep, 1.2f));
        return screen;
    }

    /// <summary>As high as the screen, which would hide one side of it from someone who looks aslant.</summary>
    private static Mesh Rim(Vector2 size, float line, float depth)
    {
        var build = new MeshBuilder();
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            build.Box(new Vector3(side * (size.X - line) / 2, 0, 0), new Vector3(line, size.Y, depth));
            build.Box(new Vector3(0, side * (size.Y - line) / 2, 0), new Vector3(size.X - 2 * line, line, depth));
        }
        return build.Build("Keypad rim", isMeasured: false);
    }

    /// <summary>Opens these doors when the code was entered.</summary>
    public static KeycodeController Opens(this KeycodeController keypad, params ReadOnlySpan<PorteScript> doors)
    {
        foreach (var door in doors)
            keypad.m_messagesOnWin.Add(new Messenger { target = door.Object, methodName = nameof(PorteScript.Open) });
        return keypad;
    }

    /// <summary>Its page opens to the left, so that whoever reads the code beside the keypad still sees it while he types.</summary>
    public static KeycodeController LeavesRightFree(this KeycodeController keypad)
    {
        // No farther, or a narrow window would cut it off.
        keypad.Object.FindChild("Camera/Panel")!.LocalPosition = new Vector3(-390, 0, 0);
        return keypad;
    }

    /// <summary>A keypad without power, until one of these events: whoever tries it hears its key, and the empty screen flares up, says so and goes out.</summary>
    public static void WaitsFor(this KeycodeController keypad, params ReadOnlySpan<EventList> power)
    {
        var lit = keypad.attachedSwitch!;
        var dark = lit.Parent!.Group("Without power", new(0, Middle, 0));
        dark.Fine("Screen", Shapes.Box(Width - 0.07f, 0.17f, 0.002f), [Palette.Dark], new(0, 0, Depth + Layer));
        var flare = dark.Group("Flare", new(0, 0, Depth));
        flare.Fine("Rim", Rim(new Vector2(Width - 0.05f, 0.19f), 0.005f, 6 * Layer), [Palette.Cyan]);
        var words = ScreenOn(flare, 3 * Layer).AddLabel("Words", "", new Vector2(340, 130), default);
        (words.FontSize, words.Colour, words.Overflow) = (64, Theme.Cyan, TextOverflow.Shrink);
        words.Object.Add<FormatLabel>(text => text.localizationKey = "KeypadNoPower");
        flare.Shine(new(0, 0, 0.3f), Palette.CyanLight, 1.4f, 2, 0.2f).IsFixed = false;
        flare.SetActive(false);
        var flares = dark.Add<ClipPlayer>().Add(new AnimationClip("Flare up")
            .Show("Flare", (0, true), (0.12f, false), (0.2f, true), (2.2f, false), (2.27f, true), (2.33f, false)));
        var tried = Switches.Make(dark, new(0, -Middle, Depth / 2), new(Width, Height, Depth + 0.04f), []);
        tried.ignoreLaser = true;
        tried.hasWordsAbove = lit.Get<InterrupteurController>()!.hasWordsAbove;
        (tried.m_pointLight!.Enabled, tried.m_pointLight) = (false, null);
        tried.Each(_ => flares.Play("Flare up"));

        lit.SetActive(false);
        foreach (var comes in power)
        {
            comes.Listen(() =>
            {
                dark.SetActive(false);
                lit.SetActive(true);
            });
        }
    }

    /// <summary>As it is after its code was entered.</summary>
    public static void LeaveSolved(KeycodeController keypad)
    {
        var opener = keypad.attachedSwitch!.Get<InterrupteurController>()!;
        opener.IsNowUnusable();
        opener.SetUnusableMaterials();
        opener.UpdateKeypadInputText(keypad.keycode.GetSuccessCombinationAsString());
        opener.KeypadIsAlreadySuccessful();
    }

    /// <summary>A large wall clock. The date below the time is the given keypad's code.</summary>
    public static ClockController Clock(SceneObject parent, Vector3 at, float yaw, KeycodeController? keypad = null)
    {
        const float Across = 1.7f, Up = 1;
        var place = parent.Group("Clock", at, yaw);
        place.Detail("Case", Shapes.BevelledBox(Across, Up, 0.12f, 0.025f), Palette.Casing, new Vector3(0, 0, 0.06f));
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            place.Detail("Trim", Shapes.BevelledBox(Across - 0.1f, 0.03f, 0.02f, 0.006f), Palette.Brass, new Vector3(0, side * (Up / 2 - 0.05f), 0.12f));
        // It shows from afar that the clock is running.
        const float Swing = 0.62f;
        var seconds = place.Group("Seconds", new Vector3(0, Up / 2 - 0.05f, 0.13f));
        seconds.Moving("Mark", Shapes.BevelledBox(0.16f, 0.05f, 0.02f, 0.006f), Palette.Cyan).Get<MeshRenderer>()!.CastsShadows = false;
        seconds.Add<ClipPlayer>(player => player.PlaysOnEnable = true).Add(new AnimationClip("Seconds", loops: true)
            .Move("Mark", (0, new(-Swing, 0, 0)), (1, new(Swing, 0, 0)), (2, new(-Swing, 0, 0))));
        var screen = new SceneObject("Screen", place) { LocalPosition = new Vector3(0, 0, 0.123f), LocalAngles = new Vector3(0, 180, 0), LocalScale = new Vector3(0.002f) };
        screen.Add<WorldPage>(page => (page.Width, page.Height, page.Background, page.Glow) = (760, 390, Theme.Ink, 0.8f));
        var time = screen.AddLabel("Time", "", new Vector2(740, 110), new Vector2(0, 120));
        (time.FontSize, time.Colour, time.Font) = (80, Theme.Bone, Theme.DisplayFont);
        var date = screen.AddLabel("Date", "", new Vector2(740, 240), new Vector2(0, -50));
        (date.FontSize, date.Colour, date.Font) = (230, Theme.Cyan, Theme.DisplayFont);
        return place.Add<ClockController>(clock => (clock.clockTimeLabel, clock.clockDateLabel, clock.keycode) = (time, date, keypad));
    }
}
