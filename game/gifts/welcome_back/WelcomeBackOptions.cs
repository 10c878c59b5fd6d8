using System.ComponentModel;

namespace Wemble.Gifts;

[Category("WelcomeBackReward")]
sealed class WelcomeBackOptions
{
    [Option("Shows the welcome after a long absence, and credits its gift.", ClosesPanel = true)]
    public void OpenWBPopup() => MainContainer.PopupManager.ShowDialog<WelcomeBackPopup>(WelcomeBackPopup.Path);
}
