namespace Velorn.Tests;

/// <summary>The yard's three generators, and one clip of the taser.</summary>
public sealed class GeneratorShootingTests : YardTest
{
    [Fact]
    public void OneClipIsEnoughForAllThree()
    {
        var bay = World.Find("Yard/GeneratorsBay")!;
        Player.Object.Position = bay.ToWorld(new Vector3(0, 1.02f, 3));
        Player.ActivateWeapon();
        Player.gunController!.SetAmmos(6, 6);
        Input.Press(MouseButton.Right);
        Pass(0.6f);
        var generators = bay.GetAllInChildren<GeneratorController>();
        foreach (var generator in generators)
        {
            for (var shot = 0; shot < 2; shot++)
            {
                Assert.False(generator.broken);
                var way = generator.hitCollider2!.Object.Position - Player.view.Head.Position;
                Player.view.Yaw = MathF.Atan2(way.X, way.Z) * Angles.ToDegrees;
                Player.view.Pitch = MathF.Asin(way.Y / way.Length()) * Angles.ToDegrees;
                Pass(0.2f);
                Input.Press(MouseButton.Left);
                PassFrames(2);
                Input.Release(MouseButton.Left);
                Pass(1);
            }
            Assert.True(generator.isExploded && generator.m_breakableWindows[0]!.broken);
        }
        Assert.True(generators[0].group!.eventsCalled);
    }
}
