namespace Velorn.Engine.Interface;

/// <summary>Lets the pointer carry its object about the page, while enabled. The object needs a <see cref="HitArea"/>.</summary>
public sealed class Draggable : Component
{
    /// <summary>What is moved; null stands for the object itself.</summary>
    public SceneObject? Target { get; set; }

    private void OnDrag(Vector2 motion)
    {
        if (!IsActiveAndEnabled || Object.GetInParents<InterfaceRoot>() is not { } root)
            return;
        var step = motion * new Vector2(root.Width / World.Display.Width, root.Height / World.Display.Height);
        var moved = Target ?? Object;
        moved.Position += root.Object.ToWorld(new Vector3(step, 0)) - root.Object.Position;
    }
}
