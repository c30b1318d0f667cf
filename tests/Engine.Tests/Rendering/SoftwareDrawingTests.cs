using Silk.NET.OpenGL;
using Velorn.Engine.Rendering.Drawing;

namespace Velorn.Engine.Tests.Rendering;

public sealed class SoftwareDrawingTests
{
    /// <summary>
    /// Software drawing has places for 64 pictures that it works on. Once all were taken, it would finish each picture before the next
    /// one for as long as the program runs.
    /// </summary>
    [Fact]
    public void After_many_scenes_it_still_works_on_several_pictures_at_a_time()
    {
        using var context = Graphics.Open(() => GraphicsContext.Offscreen(1280, 720));
        Assert.SkipUnless(context.IsSoftware, "A graphics card has no such places");
        using var scene = new DrawnScene(context);
        foreach (var name in (string[])["One", "Other"])
            scene.World.Scenes.Add(name, () => new Box());
        for (var i = 0; i < 8; i++)
        {
            scene.World.Scenes.Load(i % 2 == 0 ? "One" : "Other");
            scene.Draw(3);
        }
        var gl = context.Gl;
        var shader = new ShaderProgram(gl, "full.vert", "finish.frag", "SMOOTH");
        shader.Use();
        gl.BindVertexArray(gl.GenVertexArray());
        // On a busy computer the first pictures may be finished before the last one is begun, but not each time.
        Assert.Contains(Enumerable.Range(0, 10), _ => AreDrawnTogether(gl));
    }

    private static bool AreDrawnTogether(GL gl)
    {
        gl.Finish();
        var pictures = new nint[6];
        for (var i = 0; i < pictures.Length; i++)
        {
            for (var layer = 0; layer < 8; layer++)
                gl.DrawArrays(PrimitiveType.Triangles, 0, 3);
            pictures[i] = gl.FenceSync(SyncCondition.SyncGpuCommandsComplete, SyncBehaviorFlags.None);
            gl.Flush();
        }
        return gl.ClientWaitSync(pictures[^3], 0u, 0) == GLEnum.TimeoutExpired;
    }

    private sealed class Box : Scene
    {
        public override void Build(World world)
        {
            new SceneObject("Eye") { Position = new Vector3(0, 0, -3) }.Add<Camera>();
            DrawnScene.Show(Shapes.Box(1, 1, 1), DrawnScene.Plain(Colour.White));
        }
    }
}
