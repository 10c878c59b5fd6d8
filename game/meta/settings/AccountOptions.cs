using System.ComponentModel;

namespace Wemble.Meta;

/// <summary>The option for the player's account in the developer's panel.</summary>
[Category("Online")]
sealed class AccountOptions
{
    [Option("Asks, saves to the cloud if the player is signed in, and starts a new game.", ClosesPanel = true)]
    public void LogOut() => SettingTab.LogOut();
}
