namespace Velorn.Tests;

/// <summary>The garden at night, played with keys and a mouse.</summary>
public sealed class HalloweenRunTests : EventTest
{
    [Fact]
    public void NothingHurtsWhoeverStillReadsTheTitle()
    {
        Menu.StartHalloweenEvent();
        PassUntil(() => HalloweenManager.Instance?.allPks.Count > 0, 20);
        Robot.Pass(6.5f);
        Assert.Equal((100, 0), (Player!.GetHp(), HalloweenManager.Instance!.score));
        Assert.Empty(World.All<Laser_H_Controller>());
        Pass(2);
        Assert.Equal([true, true], World.All<Laser_H_Controller>().Select(beam => beam.activated));
    }

    [Fact]
    public void TenMinutesOfItLeaveTheStoryAloneAndNothingBehind()
    {
        var autoAim = OptionsController.autoAim;
        Menu.StartHalloweenEvent();
        PassUntil(() => HalloweenManager.Instance?.allPks.Count > 0, 20);
        Assert.Equal(100, Player!.GetHp());
        var player = new HalloweenPlayer(World, Robot);
        var best = 0;
        PlayFor(minutes: 10, () => HalloweenManager.Instance != null && Player?.IsAlive() == true, () =>
        {
            player.Play(pause: 0.75f);
            best = Math.Max(best, HalloweenPlayer.Night.score);
            if (Player.IsAlive())
                return;
            var night = HalloweenPlayer.Night;
            Report($"{Controls.timeElapsedDuringCurrentLevelOnly:F0} s, wave {night.waveCount}, {night.score} points, {night.pksDestroyed} burst, {night.pksFailed} reached him");
        });
        Assert.True(best > 500, "Nobody would want another round");
        LeaveAndFindTheStoryAsItWas();
        Assert.Equal(autoAim, OptionsController.autoAim);
    }
}
