namespace Velorn.Tests;

/// <summary>Walls that come and go, and ground that was not there before.</summary>
public sealed class MovingGroundTests : YardTest
{
    [Fact]
    public void ARowOfWallsOpensLikeAZipAndTurnsRoundOnItsWay()
    {
        var group = World.Find("Yard/WallsBay/Sliding walls")!.Get<RetractableWallGroup>()!;
        group.Activate();
        var gone = new List<int>();
        for (var i = 0; i < 20; i++)
        {
            Pass(0.1f);
            var hidden = group.walls.Count(wall => wall.Object.FindChild("Wall")!.LocalPosition.Y < -2.1f);
            if (gone.LastOrDefault() != hidden)
                gone.Add(hidden);
        }
        Assert.Equal([1, 2, 3, 4], gone);
        Assert.All(group.walls, wall => Assert.False(wall.Enabled || wall.m_animation!.Enabled));

        // Called back before it has arrived, it never jumps.
        var one = group.walls[0];
        var slab = one.Object.FindChild("Wall")!;
        one.Deploy();
        Pass(0.5f);
        var height = slab.LocalPosition.Y;
        one.Retract();
        PassFrames(1);
        Assert.Equal(height, slab.LocalPosition.Y, 0.15f);
        Pass(1.2f);
        Assert.Equal(-2.22f, slab.LocalPosition.Y, 0.01f);

        group.DisallowDeploy();
        group.Activate();
        Pass(1);
        Assert.False(group.IsGroupDeployed());
    }

    [Fact]
    public void TheFloorGrowsAheadAndNeverTwice()
    {
        var bay = World.Find("Yard/VoidBay")!;
        Player.Object.Position = bay.Position + new Vector3(1.5f, 1.02f, 1);
        Player.view.Yaw = 0;
        Pass(0.2f);
        foreach (var way in (ReadOnlySpan<Key>)[Key.W, Key.S, Key.W])
        {
            Input.Press(way);
            Pass(way == Key.S ? 2 : 5);
            Input.Release(way);
        }
        Assert.True(Player.Object.Position.Z - bay.Position.Z > 17, $"came only as far as {Player.Object.Position - bay.Position}");
        Assert.Equal(1, Player.Object.Position.Y, 0.1f);
        var tiles = bay.Children.Where(child => child.Get<AutoPath>() != null).Select(tile => MathF.Round(tile.LocalPosition.Z, 1)).Order();
        Assert.Equal([5.1f, 11.2f, 17.3f], tiles);
    }

    [Fact]
    public void ARoamerGoesRoundWithoutEverResting()
    {
        var moon = World.Find("Yard/VoidBay/Moon")!;
        var corners = new HashSet<(bool, bool)>();
        for (var i = 0; i < 600; i++)
        {
            var before = moon.LocalPosition;
            Pass(0.1f);
            Assert.True(Vector3.Distance(before, moon.LocalPosition) > 0.01f);
            corners.Add((moon.LocalPosition.X > 0, moon.LocalPosition.Z > 11));
        }
        Assert.Equal(4, corners.Count);
    }
}
