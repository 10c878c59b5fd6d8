using Wemble.Ui;
using static Wemble.Ui.Kit;

namespace Wemble.Splash;

/// <summary>Asks for consent before anything is counted. Whoever refuses leaves the game and is asked again next time.</summary>
public sealed class PrivacyPolicyPopup : MessagePopup
{
    public const string Path = "popups/privacy-policy";
    const string AcceptedKey = "privacy_policy_accepted";  // SAVE: 1 once the player has agreed

    public static bool IsAccepted
    {
        get => Run.Current.Get<Prefs>().Int(AcceptedKey) == 1;
        private set
        {
            Run.Current.Get<Prefs>().Set(AcceptedKey, value ? 1 : 0);
            Run.Current.Get<Prefs>().Save();
        }
    }

    public event Action OnAccepted = () => { };
    public event Action OnRejected = () => { };

    protected override Component Build() => Notice(LocalizationTerms.Splash.Privacy.Title, Parts.Figure("agha-joon", 330, "talk"), LocalizationTerms.Splash.Privacy.Text,
        Button(LocalizationTerms.Splash.Privacy.Accept, Accept).AtLeast(270).Named("accept"),
        Button(LocalizationTerms.Splash.Privacy.Reject, CloseSelf, ButtonLook.Danger).AtLeast(270).Named("reject"));

    void Accept()
    {
        IsAccepted = true;
        CloseNow();
        OnAccepted();
    }

    protected override void OnClosing() => OnRejected();
}
