namespace Velorn.Game.Gadgets;

/// <summary>A cursor for keys and gamepads, which takes and drops pieces like a finger.</summary>
public sealed class CursorController : Component
{
    /// <summary>In page units a second.</summary>
    public float m_moveSpeed = 900;
    public ActivateGeneratorMinigame game = null!;
    public Sprite m_textureComponent = null!;

    /// <summary>The sign of the key for taking and dropping.</summary>
    public Sprite m_AButton = null!;
    public RepairPiece? m_currentHovered, m_currentGrabbed;

    /// <summary>Page units that a piece is moved with the key held before letting go drops it.</summary>
    private const float Drawn = 60;

    /// <summary>The press that took the piece still lasts.</summary>
    private bool isTaking;
    private float drawn;

    protected override void OnEnable()
    {
        m_currentGrabbed = m_currentHovered = null;
        isTaking = false;
        Object.LocalPosition = Vector3.Zero;
    }

    protected override void OnFrame()
    {
        var actions = InputActionsSingleton.Instance.playerActions;
        var push = actions.Move.Value + actions.DirectionalMove.Value + actions.UINavigate.Value;
        var motion = Vector2.Clamp(push, -Vector2.One, Vector2.One) * m_moveSpeed * Time.Delta;
        Object.LocalPosition = Vector3.Clamp(Object.LocalPosition + new Vector3(motion, 0), -RepairPage.Reach, RepairPage.Reach);
        m_currentGrabbed?.OnMoved(motion);
        if (m_currentGrabbed == null)
            m_currentHovered = game.PieceAt(Object.LocalPosition);
        if (actions.Jump.WasPressed)
            Take();
        else if (isTaking && actions.Jump.IsHeld)
            drawn += motion.Length();
        if (actions.Jump.WasReleased)
            Release();
        m_AButton.Name = m_currentHovered != null && m_currentGrabbed == null ? InputActionsSingleton.Instance.SpriteOf(actions.Jump) : "";
        m_textureComponent.Colour = m_currentHovered != null ? Theme.Amber : Theme.Bone;
    }

    private void Take()
    {
        if (m_currentGrabbed != null || m_currentHovered is not { } piece)
            return;
        (m_currentGrabbed, isTaking, drawn) = (piece, true, 0);
        piece.OnPress(true);
    }

    /// <summary>A short press takes, and the next one drops. Whoever has drawn the piece with the key held lets go of it.</summary>
    private void Release()
    {
        var keeps = isTaking && drawn < Drawn;
        isTaking = false;
        if (keeps || m_currentGrabbed is not { } held)
            return;
        m_currentGrabbed = m_currentHovered = null;
        held.OnPress(false);
    }
}
