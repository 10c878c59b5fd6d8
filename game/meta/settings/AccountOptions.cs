using System.ComponentModel;

namespace Wemble.Meta;

[Category("Online")]
sealed class AccountOptions
{
    [Description("Asks, saves to the cloud where the player is signed in, and begins anew.")]
    public void LogOut() => SettingTab.LogOut();
}
