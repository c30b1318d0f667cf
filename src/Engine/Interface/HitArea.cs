namespace Velorn.Engine.Interface;

/// <summary>
/// Makes its object take the pointer. The object then gets the messages "OnHover"(bool), "OnPress"(bool),
/// "OnClick", "OnDragStart", "OnDrag"(Vector2, in screen pixels, y upwards), "OnDragEnd", "OnDragOver" and
/// "OnDragOut"(SceneObject: what is dragged), and "OnScroll"(float). Disabled, the pointer goes through it.
/// </summary>
public class HitArea : Component
{
    /// <summary>The touchable size around the object's position; null takes the object's widget.</summary>
    public Vector2? Size { get; set; }

    /// <summary>Extra room around it, for fingers.</summary>
    public float Margin { get; set; }
}
