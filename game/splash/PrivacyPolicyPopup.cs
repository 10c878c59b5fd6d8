using Wemble.Ui;
using static Wemble.Ui.Kit;

namespace Wemble.Splash;

/// <summary>
/// Asks the player to accept the privacy policy. The game sends no reports until then. If the player refuses, the game closes and asks
/// again at the next start.
/// </summary>
public sealed class PrivacyPolicyPopup : MessagePopup
{
    public const string Path = "popups/privacy-policy";

    public event Action OnAccepted = () => { };
    public event Action OnRejected = () => { };

    protected override Component Build() =>
        Notice(LocalizationTerms.Splash.Privacy.Title, Parts.Figure("agha-joon", 330, "talk"), LocalizationTerms.Splash.Privacy.Text,
        Button(LocalizationTerms.Splash.Privacy.Accept, Accept).AtLeast(270).Named("accept"),
        Button(LocalizationTerms.Splash.Privacy.Reject, CloseSelf, ButtonLook.Danger).AtLeast(270).Named("reject"));

    void Accept()
    {
        Run.Get<Consent>().Give();
        CloseNow();
        OnAccepted();
    }

    /// <summary>Called when the player closes the dialog in any way but by accepting.</summary>
    protected override void OnClosing() => OnRejected();
}
