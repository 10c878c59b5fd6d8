using Wemble.Gifts;

namespace Wemble.Splash;

/// <summary>
/// Stores the time at which the player leaves the game. Players who stay away for some days get a gift when they come back.
/// </summary>
sealed class LogOutStamp : Component
{
    protected override void Quitting() => WelcomeBackRewardData.LastLogOutTime = Clock.Utc;
}
