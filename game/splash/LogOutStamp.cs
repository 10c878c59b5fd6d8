using Wemble.Gifts;

namespace Wemble.Splash;

/// <summary>
/// Stores the time at which the player leaves the game. Players who stay away for some days get a gift when they come back. Closing the
/// game during the splash doesn't count as a visit, because the player would lose that gift: it is only given on the map.
/// </summary>
sealed class LogOutStamp : Component
{
    protected override void Quitting()
    {
        if (StartGate.CanLoadGame) WelcomeBackRewardData.LastLogOutTime = Clock.Utc;
    }
}
