namespace Velorn.Engine.Interface;

/// <summary>
/// Shows a part of the object below it, which moves with the wheel, by dragging (anything in it that does not use
/// drags itself) and by code.
/// </summary>
public sealed class ScrollView : HitArea
{
    /// <summary>What moves.</summary>
    public SceneObject? Content { get; set; }

    public bool MovesHorizontally { get; set; }

    public bool MovesVertically { get; set; } = true;

    /// <summary>Whether there is more than fits.</summary>
    public bool CanMoveHorizontally => false;

    public bool CanMoveVertically => false;

    /// <summary>Shows where the view stands and can be dragged.</summary>
    public Slider? VerticalBar { get; set; }

    /// <summary>Moves by turns of the wheel: positive towards the start.</summary>
    public void Scroll(float amount) { }

    /// <summary>Back to the start.</summary>
    public void ResetPosition() { }

    /// <summary>Brings something in the content to the middle, as far as the edges allow.</summary>
    public void CentreOn(SceneObject item) { }
}
