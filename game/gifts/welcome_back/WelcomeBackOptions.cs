using System.ComponentModel;

namespace Wemble.Gifts;

[Category("WelcomeBackReward")]
sealed class WelcomeBackOptions
{
    [Option("The welcome after a long absence; its present is credited.", ClosesPanel = true)]
    public void OpenWBPopup() => MainContainer.PopupManager.ShowDialog<WelcomeBackPopup>(WelcomeBackPopup.Path);
}
