using System.Globalization;
using ControlType = Velorn.Game.Player.ControlsLayoutElement.ControlType;

namespace Velorn.Game.Player;

/// <summary>
/// Positions and sizes of the on-screen controls. The save stores each by the distances of its four sides. They are kept
/// fully visible in any window, and mirrored for left-handed players.
/// </summary>
public static class ControlPlaces
{
    public const float StickSize = 386;

    private const float Smallest = 90, Largest = 520;

    /// <summary>The limits of the border between the walking and the looking thumb, as parts of the width.</summary>
    private const float LeastWalk = 0.25f, MostWalk = 0.75f;

    /// <summary>Larger distances in a save are treated as invalid.</summary>
    private const int Farthest = 10000;

    private static readonly Dictionary<ControlType, Home> homes = new()
    {
        [ControlType.JUMP] = new(new Vector2(-149, 236), 170, new(-415, -620, -400, 0)),
        [ControlType.SHOOT] = new(new Vector2(-354, 216), 170, new(205, 0, -400, 0)),
        [ControlType.HIDE_SHOW_TASER] = new(new Vector2(-164, 456), 170, new(126, -2, -640, -472)),
        [ControlType.STATIC_MOVE_JOY] = new(new Vector2(132 + StickSize / 2, 139 + StickSize / 2), StickSize, new(525, 139, 132, 518)),
    };

    private static readonly Saved<int> walkSide = Saved.Count("MOVEMENT_Layout_Right", Display.ReferenceWidth / 2);

    /// <summary>Increased with every change, so that shown controls know when to move.</summary>
    public static int Version { get; private set; }

    /// <summary>Distances in units of the HUD page.</summary>
    public readonly record struct Sides(int Top, int Bottom, int Left, int Right);

    /// <summary>A control is as high as it is wide.</summary>
    /// <param name="Middle">From the lower left corner of the page.</param>
    public readonly record struct Place(Vector2 Middle, float Size);

    /// <param name="Middle">From the lower left corner; negative values count from the right edge.</param>
    /// <param name="Default">The default sides in the save's format.</param>
    private sealed record Home(Vector2 Middle, float Size, Sides Default);

    /// <summary>The size of the HUD page in the current window.</summary>
    public static Vector2 PageSize
    {
        get
        {
            var (width, height) = World.Current.Display.WindowSize;
            return new Vector2(width, height) / MathF.Min(width / Theme.PageWidth, height / Theme.PageHeight);
        }
    }

    /// <summary>The part of the screen's width for the left thumb.</summary>
    public static float LeftPart
    {
        get => Math.Clamp(walkSide.Value / (float)Display.ReferenceWidth, LeastWalk, MostWalk);
        set
        {
            walkSide.Value = (int)MathF.Round(Math.Clamp(value, LeastWalk, MostWalk) * Display.ReferenceWidth);
            Version++;
        }
    }

    public static Place Of(ControlType type)
    {
        var (home, page, sides) = (homes[type], PageSize, Read(type) ?? homes[type].Default);
        var moved = new Vector2(sides.Left - home.Default.Left + sides.Right - home.Default.Right,
            sides.Top - home.Default.Top + sides.Bottom - home.Default.Bottom) / 2;
        var grown = MathF.Min(sides.Right - sides.Left - (home.Default.Right - home.Default.Left),
            sides.Top - sides.Bottom - (home.Default.Top - home.Default.Bottom));
        return Mirrored(Fit(new Place(MiddleOf(home, page) + moved, home.Size + grown), page), page);
    }

    public static void Keep(ControlType type, Place place)
    {
        var (home, page) = (homes[type], PageSize);
        place = Mirrored(Fit(place, page), page);
        var moved = place.Middle - MiddleOf(home, page);
        var grown = (place.Size - home.Size) / 2;
        Write(type, new Sides(Round(home.Default.Top + moved.Y + grown), Round(home.Default.Bottom + moved.Y - grown),
            Round(home.Default.Left + moved.X - grown), Round(home.Default.Right + moved.X + grown)));
        Version++;
    }

    /// <summary>Back to the defaults.</summary>
    public static void Reset()
    {
        foreach (var (type, home) in homes)
            Write(type, home.Default);
        walkSide.Forget();
        Version++;
    }

    /// <summary>Deletes invalid positions. Returns false if there were any.</summary>
    public static bool Check()
    {
        var isSound = true;
        foreach (var type in homes.Keys.Where(type => SavedSides(type).Any(side => side.IsSet) && Read(type) == null))
        {
            isSound = false;
            foreach (var side in SavedSides(type))
                side.Forget();
        }
        if (walkSide.IsSet && Side(walkSide.Key).Value is not (> 0 and < Display.ReferenceWidth))
        {
            isSound = false;
            walkSide.Forget();
        }
        Version++;
        return isSound;
    }

    private static Saved<int?>[] SavedSides(ControlType type) =>
        [Side(type + "_Layout_Top"), Side(type + "_Layout_Bottom"), Side(type + "_Layout_Left"), Side(type + "_Layout_Right")];

    private static Sides? Read(ControlType type)
    {
        var sides = Array.ConvertAll(SavedSides(type), side => side.Value);
        return sides is [{ } top, { } bottom, { } left, { } right] && top > bottom && right > left
            ? new Sides(top, bottom, left, right)
            : null;
    }

    /// <summary>Null when the saved value is invalid.</summary>
    private static Saved<int?> Side(string key) => new(key, null,
        text => int.TryParse(text, CultureInfo.InvariantCulture, out var side) && side is > -Farthest and < Farthest ? side : null,
        side => side?.ToString(CultureInfo.InvariantCulture) ?? "");

    private static void Write(ControlType type, Sides sides)
    {
        foreach (var (saved, side) in SavedSides(type).Zip([sides.Top, sides.Bottom, sides.Left, sides.Right]))
            saved.Value = side;
    }

    private static Vector2 MiddleOf(Home home, Vector2 page) => home.Middle with { X = home.Middle.X + (home.Middle.X < 0 ? page.X : 0) };

    private static Place Mirrored(Place place, Vector2 page) =>
        OptionsController.isLeftHanded ? place with { Middle = place.Middle with { X = page.X - place.Middle.X } } : place;

    /// <summary>The nearest position at which the control is fully visible.</summary>
    private static Place Fit(Place place, Vector2 page)
    {
        var size = Math.Clamp(place.Size, Smallest, Largest);
        return new Place(Vector2.Clamp(place.Middle, new Vector2(size / 2), page - new Vector2(size / 2)), size);
    }

    private static int Round(float value) => (int)MathF.Round(value);
}
