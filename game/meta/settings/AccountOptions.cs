using System.ComponentModel;

namespace Wemble.Meta;

[Category("Online")]
sealed class AccountOptions
{
    [Option("Asks, saves to the cloud where the player is signed in, and begins anew.", ClosesPanel = true)]
    public void LogOut() => SettingTab.LogOut();
}
