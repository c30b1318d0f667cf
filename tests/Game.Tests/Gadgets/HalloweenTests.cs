/*
 * Plays a night of pumpkin waves without a player. The constructor sets up the manager with an
 * inactive pumpkin as the model to copy, one place for the first pumpkin and one for the others.
 * Tests wait for pumpkins to appear in allPks, end them by laser, fire or touch, and then read the
 * manager's counts and score.
 */
namespace Velorn.Game.Tests.Gadgets;

/// <summary>Waves of pumpkins, and what they bring and cost.</summary>
public sealed class HalloweenTests : GameTest
{
    private readonly HalloweenManager night;

    public HalloweenTests()
    {
        var pumpkin = new SceneObject("Pumpkin", active: false) { Tag = "Pumpkin" };
        pumpkin.Add<RigidBody>(body => body.UsesGravity = false);
        pumpkin.Add<BoucingPumpkin>();
        var (first, spawn) = (new SceneObject("First") { Position = new(0, 50, 0) }, new SceneObject("Spawn") { Position = new(5, 50, 0) });
        night = new SceneObject("Night").Add<HalloweenManager>(made =>
            (made.pumpkinRef, made.firstSpawn, made.allSpawns, made.maxPks) = (pumpkin, first, [spawn], 100));
    }

    [Fact]
    public void WavesGrowInNumberAndSpeed()
    {
        Pass(0.4f);
        Assert.Single(night.allPks);
        var asked = new List<int>();
        for (var wave = 0; wave < 8; wave++)
        {
            // A hit takes the pumpkin out of allPks, and a list must not change while foreach
            // walks it, so the loop runs over a copy.
            foreach (var pumpkin in night.allPks.ToArray())
                pumpkin.LaserHit();
            // Read after the wave is gone, this is already the size of the next one. The first
            // entry therefore belongs to the second wave.
            asked.Add(night.countPerWave);
            PassUntil(() => night.allPks.Count == night.countPerWave);
        }
        Assert.Equal([1, 2, 3, 3, 3, 4, 4, 4], asked);
        Assert.Equal((30, 50, 3.5f), (night.generalSpeed, night.towardsTargetSpeed, night.maxVelocity));
        // The lone first pumpkin and the first seven sizes asked for make 21. The last four have
        // only just appeared and are not counted.
        Assert.Equal(1 + 1 + 2 + 3 + 3 + 3 + 4 + 4, night.pksDestroyed);
        Assert.Equal(100 * night.pksDestroyed, night.score);
    }

    [Theory]
    [InlineData(0, 0)]
    [InlineData(4, 100)]
    public void OnlyWhoLuresThemIntoTheClockHasEarnedIt(float metres, int points)
    {
        Pass(0.4f);
        // The score depends on ranLately: 0 earns nothing and 4 earns the full 100. The wave
        // counts as over in both cases, and the next one comes.
        night.ranLately = metres;
        night.allPks[0].BurnAway();
        Assert.Equal((1, points), (night.waveCount, night.score));
        PassUntil(() => night.allPks.Count > 0);
    }

    [Fact]
    public void OnePumpkinHitTwiceCountsOnce()
    {
        Pass(0.4f);
        var pumpkin = night.allPks[0];
        pumpkin.LaserHit();
        pumpkin.LaserHit();
        // Another kind of end for a pumpkin that is already gone must not count either.
        HalloweenManager.OnPumpkinDestroyedByTouchingPlayer(pumpkin);
        Assert.Equal((1, 100), (night.waveCount, night.score));
    }
}
