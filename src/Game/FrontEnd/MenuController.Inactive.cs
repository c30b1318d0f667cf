namespace Velorn.Game.FrontEnd;

/// <summary>What other editions do here. Callers may go on asking.</summary>
public sealed partial class MenuController
{
    public static void StopIdleAnimationOnObject(SceneObject? animated) { }
}
