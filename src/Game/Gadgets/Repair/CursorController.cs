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

    protected override void OnEnable()
    {
        m_currentGrabbed = m_currentHovered = null;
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
        if (actions.Jump.WasReleased)
            TakeOrDrop();
        m_AButton.Name = m_currentHovered != null && m_currentGrabbed == null ? InputActionsSingleton.Instance.SpriteOf(actions.Jump) : "";
        m_textureComponent.Colour = m_currentHovered != null ? Theme.Amber : Theme.Bone;
    }

    private void TakeOrDrop()
    {
        if (m_currentGrabbed is { } held)
        {
            m_currentGrabbed = m_currentHovered = null;
            held.OnPress(false);
        }
        else if (m_currentHovered is { } piece)
        {
            m_currentGrabbed = piece;
            piece.OnPress(true);
        }
    }
}
