/*
 * Supplies only the drawing step: the base class's SetState looks up the renderer, then calls Show
 * here.
 */
namespace Velorn.Game.Devices;

/// <summary>Switches a renderer between two meshes.</summary>
public sealed class MeshSwapController : TwoLooksController
{
    public Mesh? offMesh;
    public Mesh? onMesh;

    protected override void Show(bool isOn)
    {
        if (meshRenderer.Exists())
            meshRenderer.Mesh = isOn ? onMesh : offMesh;
    }
}
