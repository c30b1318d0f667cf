namespace Velorn.Tests;

/// <summary>The organ in the yard, played by hand.</summary>
public sealed class OrganTests : YardTest
{
    private readonly SequenceSwitchController console;
    private readonly PorteScript door;

    /// <summary>From the lowest to the highest.</summary>
    private readonly SceneObject[] keys;

    public OrganTests()
    {
        var bay = World.Find("Yard/OrganBay")!;
        console = bay.FindChild("Sequence console")!.Get<SequenceSwitchController>()!;
        door = bay.FindChild("Door")!.Get<PorteScript>()!;
        keys = [.. bay.Children.Where(child => child.Name == "Pipe").Select(pipe => pipe.FindChild("Button")!)];
    }

    private int Lit => console.m_LEDIndicators.Count(lamp => lamp.Active);

    [Fact]
    public void TheRightOrderOpensTheDoorAlsoAfterAMistake()
    {
        // The pipe also shows that it sounds.
        var glow = keys[0].Parent!.FindChild("Light")!;
        Use(keys[0], 0.3f);
        Assert.True(glow.Active);
        Pass(0.8f);
        Assert.Equal((1, false), (Lit, glow.Active));
        Use(keys[2], 0.5f);
        Assert.Equal((0, true), (Lit, console.IsBusy));
        Use(keys[1], 0.3f);
        Assert.Equal(0, Lit);
        Pass(2);

        // Their buttons stand in and out by now, and all the same each press counts.
        for (var i = 0; i < keys.Length; i++)
        {
            Assert.Equal(i, Lit);
            Use(keys[i], 0.5f);
        }
        Assert.True(console.IsCompleted);
        Assert.False(door.open);
        Pass(4);
        Assert.True(door.open);
        Use(keys[3], 0.5f);
        Pass(3);
        Assert.True(door.open);
    }

    /// <summary>What was pressed last counts, as far as it is the beginning.</summary>
    [Theory]
    [InlineData("0 1 0 1 2", 3)]
    [InlineData("0 2 0 1", 2)]
    [InlineData("0 2 1 0", 1)]
    [InlineData("0 1 0 2", 0)]
    [InlineData("0 1 0 1 0", 3, 0, 1, 0, 1, 2)]
    public void WhoBeginsAnewIsUnderstood(string played, int lit, params int[] order)
    {
        if (order.Length > 0)
            console.requiredSequence = [.. order.Select(key => console.requiredSequence[key])];
        foreach (var key in played.Split(' '))
            Use(keys[int.Parse(key)], 0.4f);
        Assert.Equal(lit, Lit);
    }
}
