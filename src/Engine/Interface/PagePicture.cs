using SkiaSharp;

namespace Velorn.Engine.Interface;

/// <summary>Renders pages in memory, without a graphics card, for tests.</summary>
public sealed class PagePicture : IDisposable
{
    private readonly World world;
    private readonly Painter painter = new();
    private readonly SKSurface surface;

    /// <summary>Sets the world's window size.</summary>
    public PagePicture(World world, int width, int height)
    {
        this.world = world;
        world.Display.Resize(width, height);
        surface = SKSurface.Create(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul));
        world.Interface.Screen.Invalidate();
    }

    /// <summary>Draws the changes since the last call. Returns false when there were none.</summary>
    public bool Update()
    {
        if (world.Interface.Screen.Damage.IsEmpty)
            return false;
        world.Interface.Screen.Draw(surface.Canvas, painter);
        return true;
    }

    public Colour this[int x, int y]
    {
        get
        {
            using var pixels = surface.PeekPixels();
            var colour = pixels.GetPixelColor(x, y);
            return Colour.FromBytes(colour.Red, colour.Green, colour.Blue, colour.Alpha);
        }
    }

    /// <summary>Writes a PNG file with a background colour.</summary>
    public void Save(string path, Colour background)
    {
        using var flat = SKSurface.Create(new SKImageInfo(world.Display.WindowSize.Width, world.Display.WindowSize.Height));
        flat.Canvas.Clear(new SKColorF(background.R, background.G, background.B));
        flat.Canvas.DrawSurface(surface, 0, 0);
        using var image = flat.Snapshot();
        using var data = image.Encode(SKEncodedImageFormat.Png, 100);
        using var file = File.Create(path);
        data.SaveTo(file);
    }

    public void Dispose()
    {
        surface.Dispose();
        painter.Dispose();
    }
}
