using Wemble.Gifts;

namespace Wemble.Splash;

/// <summary>Notes when the player leaves the game: who stays away for days is welcomed back.</summary>
sealed class LogOutStamp : Component
{
    protected override void Quitting() => WelcomeBackRewardData.LastLogOutTime = Clock.Utc;
}
