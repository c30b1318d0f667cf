namespace Velorn.Game.Tests.Player;

public sealed class JetpackTankTests
{
    private readonly JetpackTank tank = new() { Capacity = 4.5f, Remaining = 4.5f, Cooldown = 0 };

    [Fact]
    public void AFullTankLastsThreeSeconds()
    {
        tank.Burn(2.1f);
        Assert.True(tank is { IsLow: true, IsEmpty: false });
        tank.Burn(1);
        Assert.True(tank.IsEmpty);
        Assert.Equal(0, tank.Remaining);
    }

    [Fact]
    public void FillsAgainAfterARestAndNeverTooFar()
    {
        tank.Remaining = 0;
        tank.Cooldown = 0.5f;
        Assert.False(tank.Recharge(1));
        Assert.Equal(0, tank.Remaining);
        tank.Cool(0.5f);
        Assert.False(tank.Recharge(5.6f));
        Assert.True(tank.Recharge(1));
        Assert.Equal(1, tank.Level);
        Assert.False(tank.Recharge(1));
    }
}
