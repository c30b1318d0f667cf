namespace Velorn.Game.Gadgets;

/// <summary>
/// A telescope that the player looks through. He can turn it a little to all sides. What it points at is only there
/// while somebody looks.
/// </summary>
public sealed class TelescopeController : PageConsole
{
    /// <summary>Seconds for which an eye shuts on the way to the eyepiece, and back.</summary>
    internal const float Blink = 0.3f;

    /// <summary>With keys: parts of the picture's height in a second.</summary>
    private const float KeySpeed = 0.5f;

    /// <summary>Seconds after which he has noticed what is in the picture's middle, which begins at this part of its size.</summary>
    private const float Notices = 2.4f, Border = 0.25f;

    /// <summary>What is left of the haze, or all that is far away would be as pale as without it.</summary>
    private const float Haze = 0.3f;

    /// <summary>Looks along the tube.</summary>
    public Camera eye = null!;

    /// <summary>What is only there while somebody looks, and the part of it that he will notice.</summary>
    public SceneObject there = null!, sight = null!;

    /// <summary>He has noticed it. Once each time he looks through.</summary>
    public EventList onNoticed = new();

    /// <summary>Degrees to the left and down, and to the right and up, from where it points at first.</summary>
    public Vector2 least = new(-12, -2.5f), most = new(12, 12);

    private Vector3 first;
    private Vector2 turned;
    private float seen, haze;
    private bool hasView;

    private static PlayerActions Actions => InputActionsSingleton.Instance.playerActions;

    protected override void OnEnable()
    {
        base.OnEnable();
        MiniGame.Instance?.TakesMouse = true;
        Cinematics.Instance?.TakeCamera();
        hasView = true;
        (first, turned, seen) = (eye.Object.LocalAngles, default, 0);
        Show(true);
        haze = World.Stage.Surroundings.FogDensity;
        World.Stage.Surroundings.FogDensity = Haze * haze;
    }

    /// <summary>Restores the view however it ends.</summary>
    protected override void OnDisable()
    {
        if (!hasView)
            return;
        hasView = false;
        Cinematics.Instance?.ReturnCamera();
        World.Stage.Surroundings.FogDensity = haze;
        if (!eye.Exists())
            return;
        eye.Object.LocalAngles = first;
        Show(false);
    }

    protected override void OnFrame()
    {
        if (alreadyLeaving || PlayerControl.Instance is { IsPaused: true })
            return;
        // Once they are let go: the same press must neither pause the game nor lead back to the eyepiece.
        if (Actions.Cancel.WasReleased || Actions.Interact.WasReleased)
            LeavePressed();
        Turn();
        var before = seen;
        seen = eye.Frames(sight.Position, Border) ? seen + Time.Delta : seen;
        if (before < Notices && seen >= Notices)
            onNoticed.Fire();
    }

    public void LeavePressed()
    {
        if (alreadyLeaving || IsMoving)
            return;
        alreadyLeaving = true;
        Move(-1);
        CallLater(nameof(LeaveNow), Blink);
    }

    private void Show(bool isLookedAt)
    {
        eye.Object.SetActive(isLookedAt);
        there.SetActive(isLookedAt);
    }

    private void Turn()
    {
        if (PlayerView.Instance is not { } view)
            return;
        var keys = Actions.Move.Value + Actions.UINavigate.Value;
        var fingers = default(Vector2);
        foreach (var touch in World.Input.Touches)
            fingers += touch.Motion / World.Display.Height;
        // What he sees moves as fast as without it.
        turned += view.TurnInstead() * (eye.FieldOfView / view.FieldOfView)
            + (Vector2.Clamp(keys, -Vector2.One, Vector2.One) * KeySpeed * Time.Delta + fingers) * eye.FieldOfView;
        turned = Vector2.Clamp(turned, least, most);
        eye.Object.LocalAngles = first + new Vector3(-turned.Y, turned.X, 0);
    }
}
