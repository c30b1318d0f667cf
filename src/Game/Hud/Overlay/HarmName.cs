namespace Velorn.Game.Hud;

/// <summary>
/// The name of what has just hurt the player, for somebody who can't see it or has little health left: on the side that glows, or
/// below the crosshair for what is behind him, below him, or runs through him. Whoever has died always reads there what it was,
/// and so does whoever meets a kind of harm for the first time.
/// </summary>
internal sealed class HarmName
{
    private const float Stay = 2.2f, FadeTime = 0.25f, Size = 50;

    /// <summary>Seconds for reading it, also for whoever turns to the thing at once.</summary>
    private const float Readable = 0.8f;

    /// <summary>How far the dark ground reaches beyond the words, as a part of their height.</summary>
    private static readonly Vector2 beyond = new(1.3f, 0.7f);

    /// <summary>Black, as it is not seen on the dark after a death.</summary>
    private static readonly Texture ground = OverlayPictures.Ground(Colour.Black, 0.7f);

    /// <summary>So many metres from where he stood in something, he stands in it no longer.</summary>
    private const float Out = 0.8f;

    /// <summary>So many metres further he looks at what comes next, which it must not cover.</summary>
    private const float Gone = 2;

    /// <summary>In units of a page, from its middle: between the crosshair and the subtitles, or an event's announcements.</summary>
    private const float BelowCrosshair = -125, AboveCrosshair = 130;

    private Harm harm;
    private float left, shownFor;
    private bool warns;

    /// <summary>He reads that he stands in it.</summary>
    private bool stands;

    /// <summary>Where it hurt him last.</summary>
    private Vector3 hurt;

    /// <summary>He sees what it was, and learns that it harms. That stays for its whole time, as long as he stays there.</summary>
    private bool teaches;

    /// <summary>What stands there now, or nothing.</summary>
    public string Text { get; private set; } = "";

    /// <summary>Where it stands.</summary>
    public HarmSide Side { get; private set; }

    /// <summary>Whoever sees what it was, and knows it, needs no name for it, unless it may be his last wound.</summary>
    /// <param name="warnsAt">The side on which a warning stands, also for what is behind him: he looks where he goes.</param>
    public void Show(Harm by, HarmSide side, Controls player, HarmSide? warnsAt = null)
    {
        var isWarning = warnsAt != null;
        // It does not jump to and fro with what is right behind him.
        if (isWarning && warns && left > 0 && by.Kind == harm.Kind && Side is HarmSide.Left or HarmSide.Right)
            warnsAt = Side;
        var lives = player.health.Lives;
        var isNew = !isWarning && Profile.Current.Get<KnownHarms>().Kinds.Add(by.Kind);
        if (lives && IsPlain(by, player))
        {
            if (!isNew)
            {
                if (by.Kind == harm.Kind && !teaches)
                    Leave();
                return;
            }
            teaches = true;
        }
        else if (by.Kind != harm.Kind)
            teaches = false;
        if (left <= 0 || by.Kind != harm.Kind)
            shownFor = 0;
        (harm, left, warns, hurt) = (by, Stay, isWarning, player.Object.Position);
        var name = Utils.GetLoc($"Harm_{by.Kind}");
        stands = by.Kind == HarmKind.Beam && !by.IsPassing && player.StandsStill;
        (Text, Side) = stands ? (Utils.GetLoc("HarmAround_Beam"), HarmSide.Below)
            : !lives ? (name, HarmSide.Below)
            : side == HarmSide.Behind ? (Utils.GetLoc("HarmBehind", name), warnsAt ?? side)
            : (name, side);
    }

    /// <summary>What has hurt him stays.</summary>
    public void EndWarning()
    {
        if (warns)
            left = MathF.Min(left, FadeTime);
    }

    /// <summary>A dead player reads on until he wakes up.</summary>
    public void Step(float seconds)
    {
        if (left <= 0 || Controls.Instance is not { health.Lives: true } player)
            return;
        left -= seconds;
        shownFor += seconds;
        if (left > FadeTime && (!teaches && IsPlain(harm, player) || Vector3.Distance(hurt, player.Object.Position) > (stands ? Out : Gone)))
            Leave();
        if (left <= 0)
            Clear();
    }

    /// <summary>Whoever has died and does not play on reads no further.</summary>
    public void Clear() => (Text, left, teaches) = ("", 0, false);

    private void Leave() => left = MathF.Min(left, MathF.Max(FadeTime, Readable - shownFor));

    private static bool IsPlain(Harm harm, Controls player) => !player.health.IsLow() && harm.IsSeenBy(player.view.Camera);

    public void Draw(ImmediateDrawing draw)
    {
        // What an event's round brought also tells what ended it.
        if (Text == "" || Controls.Instance is { health.Lives: false, Journey.Level.IsEvent: true })
            return;
        var unit = draw.Height / Theme.PageHeight;
        var (height, alignment) = Side switch
        {
            HarmSide.Left => (0, TextAlignment.Left),
            HarmSide.Right => (0, TextAlignment.Right),
            HarmSide.Above => (AboveCrosshair, TextAlignment.Centre),
            // The sign of a key stays at its thing.
            _ => (InGameUIManager.Instance.prompt.IsAt(BelowCrosshair) ? AboveCrosshair : BelowCrosshair, TextAlignment.Centre),
        };
        var margin = Theme.Margin * unit;
        var area = new Rect(margin, draw.Height / 2 - (height + Size) * unit, draw.Width - 2 * margin, 2 * Size * unit);
        var style = new TextStyle(Theme.TextFont, MathF.Round(Size * unit), alignment, HudTemplate.Haze);
        var words = draw.AreaOf(area, Text, style);
        var alpha = MathF.Min(1, left / FadeTime);
        draw.Tint = Colour.White.WithAlpha(alpha);
        var (aside, above) = (beyond.X * words.Height, beyond.Y * words.Height);
        draw.Texture(new Rect(words.X - aside, words.Y - above, words.Width + 2 * aside, words.Height + 2 * above), ground);
        draw.Tint = Theme.Bone.WithAlpha(alpha);
        draw.Text(area, Text, style);
        draw.Tint = Colour.White;
    }

    /// <summary>What has been named to this player since he began to play, through deaths and levels.</summary>
    private sealed class KnownHarms
    {
        public HashSet<HarmKind> Kinds { get; } = [];
    }
}
