namespace Velorn.Game.Tests.Player;

/// <summary>Thin things and the edges of doors only stop whoever walks right into them.</summary>
public sealed class EdgeTests : PlayerTest
{
    /// <summary>From where his middle would just pass them to where he hardly touches them, and from all sides.</summary>
    /// <param name="thick">A post's width, or that of a wall that ends there.</param>
    [Theory]
    [InlineData(0.1f, false, 30)]
    [InlineData(0.1f, false, 60)]
    [InlineData(0.1f, false, 240)]
    [InlineData(0.1f, true, 60)]
    [InlineData(0.4f, true, 60)]
    [InlineData(0.4f, true, 240)]
    public void WhoeverMeetsThemWithHisSideSlipsPast(float thick, bool isWall, int framesPerSecond)
    {
        var length = isWall ? 4 : thick;
        Block("Thing", new((thick - length) / 2, 1.5f, 0), new(length, 3, thick));
        foreach (var yaw in isWall ? (int[])[-20, 0, 20] : [0, 15, 45, 70])
        {
            foreach (var aside in (float[])[0.02f, 0.05f, 0.15f, 0.3f])
            {
                Player.view.Yaw = yaw;
                Pass(0.1f);
                var (ahead, right) = (Player.Object.Forward, Player.Object.Right);
                // The corner that lies farthest to his right.
                var edge = thick / 2 * (MathF.Abs(right.X) + MathF.Abs(right.Z));
                Player.Object.Position = new Vector3(0, 1.01f, 0) + right * (edge + aside) - ahead * 3;
                var start = Player.Object.Position;
                var slowest = 9f;
                Walk(framesPerSecond, 1.5f, time => slowest = MathF.Min(slowest, time > 0.4f ? Player.walk.Movement.Length() : 9));
                var way = Vector3.Dot(Player.Object.Position - start, ahead);
                Assert.True(slowest > 5.4f && way > 7, $"{aside} m beside it, turned by {yaw}: {way} m, and no faster than {slowest} m/s");
            }
        }
    }

    /// <summary>Between bars that are nearer to each other than he is wide, however he runs and jumps against them.</summary>
    [Theory, InlineData(30), InlineData(60), InlineData(240)]
    public void BarsAndRailingsHoldEverybody(int framesPerSecond)
    {
        const float Half = 2, Height = 1.5f, Apart = 0.66f;
        for (var at = -Half; at < Half; at += Apart)
        {
            foreach (var (x, z) in (ReadOnlySpan<(float, float)>)[(at, -Half), (Half, at), (-at, Half), (-Half, -at)])
                Block("Bar", new(x, Height / 2, z), new(0.05f, Height, 0.05f));
        }
        for (var yaw = 0; yaw < 360; yaw += 9)
        {
            Player.view.Yaw = yaw;
            Player.Object.Position = new(0.3f * MathF.Sin(yaw), 1.01f, 0.3f * MathF.Cos(yaw));
            if (yaw % 2 == 0)
                Input.Press(Key.Space);
            Walk(framesPerSecond, 1.2f);
            Input.Release(Key.Space);
            var place = Player.Object.Position;
            Assert.True(MathF.Max(MathF.Abs(place.X), MathF.Abs(place.Z)) < Half, $"Turned by {yaw}, he is at {place}");
        }
    }

    /// <summary>Also by one that no look meets, as before things that stand close together.</summary>
    [Fact]
    public void AnyWallStopsWhoeverWalksIntoIt()
    {
        var wall = Block("Wall", new(0, 1.5f, 2), new(9, 3, 0.2f));
        Player.view.Yaw = 15;
        foreach (var layer in (int[])[wall.Layer, GameLayers.PlayerCollisionOnly, Layers.IgnoreRaycast])
        {
            wall.Layer = layer;
            Player.Object.Position = new(0, 1.01f, 0);
            Walk(60, 1.5f);
            Assert.True(Player.Object.Position.X < 1, $"Layer {layer}: he goes on along it, to {Player.Object.Position}");
        }
    }

    private void Walk(int framesPerSecond, float seconds, Action<float>? observe = null)
    {
        Input.Press(Key.W);
        for (var frame = 0; frame < seconds * framesPerSecond; frame++)
        {
            World.Advance(1f / framesPerSecond);
            observe?.Invoke(frame / (float)framesPerSecond);
        }
        Input.Release(Key.W);
        Pass(0.5f);
    }
}
