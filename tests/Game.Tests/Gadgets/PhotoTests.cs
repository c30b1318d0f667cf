/*
 * Saves two stereo pictures into a folder where one number is half taken, and checks file names,
 * the stored counter and the depth values. Saving goes on in the background, so the test waits for
 * it after each picture.
 */
namespace Velorn.Game.Tests.Gadgets;

/// <summary>The pair of pictures that the photo tool leaves among the user's own.</summary>
public sealed class PhotoTests : GameTest
{
    [Fact]
    public void APairGetsTheNextFreeNumber()
    {
        Photo3DShooter.Gallery = DataFolder;
        var folder = Directory.CreateDirectory(Path.Combine(DataFolder, "EngineApp")).FullName;
        string Of(string number) => Path.Combine(folder, $"Velorn_Tide_3D_{number}.png");
        // Only the depth picture of number 2 exists. That must be enough to skip the number, as
        // otherwise the older file would be overwritten.
        File.WriteAllText(Of("2_depth"), "an older one");
        var camera = new SceneObject("Spare camera");
        camera.Add<Camera>();
        var shooter = camera.Add<Photo3DShooter>();
        PassFrames(1);
        for (var i = 0; i < 2; i++)
        {
            shooter.Save(new CameraPicture(new Texture(2, 1, new byte[8]), [0, 5]));
            World.Background.Finish();
        }
        // In ordinal order the dot comes before the underscore, so 1.png precedes 1_depth.png.
        Assert.Equal([Of("1"), Of("1_depth"), Of("2_depth"), Of("3"), Of("3_depth")], Directory.GetFiles(folder).Order(StringComparer.Ordinal));
        Assert.Equal("an older one", File.ReadAllText(Of("2_depth")));
        Assert.Equal(4, VelornSave.GetInt("PhotoID", 0, true));
        var depth = Texture.Load(Of("1_depth")).Pixels!;
        // A pixel has four bytes, so index 4 is the first byte of the second pixel. Depth 0
        // becomes 255 and depth 5 becomes 127, so what is nearer is brighter.
        Assert.Equal((255, 127), (depth[0], depth[4]));
    }
}
