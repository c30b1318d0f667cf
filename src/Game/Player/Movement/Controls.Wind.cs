/*
 * Passes winds entered and left to the wind field, written with this because the parameter hides
 * it.
 */
namespace Velorn.Game.Player;

/// <summary>Access to <see cref="WindPush"/>.</summary>
public sealed partial class Controls
{
    public void EnterWind(Wind wind) => this.wind.Enter(wind);

    public void LeaveWind(Wind wind) => this.wind.Leave(wind);
}
