using Wemble.Gifts;

namespace Wemble.Splash;

/// <summary>Notes when the player leaves the game: who stays away for days is welcomed back. Who was only in the splash was not here.</summary>
sealed class LogOutStamp : Component
{
    protected override void Quitting()
    {
        if (StartGate.CanLoadGame) WelcomeBackRewardData.LastLogOutTime = Clock.Utc;
    }
}
