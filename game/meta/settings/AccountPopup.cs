using Wemble.Online;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Meta;

/// <summary>Signing in; for who has, signing out and deleting the account. Each asks first.</summary>
public sealed class AccountPopup : BasePopup
{
    public const string Path = "popups/account";

    static SaveSystemManager Cloud => MainContainer.SaveSystemManager;

    /// <summary>Another one may come back with its server while the player reads.</summary>
    readonly string shown = JwtPrefs.SigninInfo.LoadUsername();

    protected override bool HidesUnderOtherDialogs => true;

    /// <summary>The button in the settings.</summary>
    public static SettingsEntry Entry() => new(
        GoogleSignInPref.IsSignedIn ? "account" : "account-none",
        GoogleSignInPref.IsSignedIn ? LocalizationTerms.Meta.Popup.Setting.AccountTitle : LocalizationTerms.Meta.Popup.Setting.ConnectAccount,
        () => MainContainer.PopupManager.ShowDialog<AccountPopup>(Path)) { IsNew = NakamaPrefs.GetIconNotif() };

    protected override Component Build() => GoogleSignInPref.IsSignedIn
        ? Page("account", LocalizationTerms.Meta.Popup.Setting.DeleteAccountDescription,
            Button(LocalizationTerms.Meta.Popup.Setting.LogoutAccount, AskToSignOut, ButtonLook.Secondary).AtLeast(340).Named("sign out"),
            Button(LocalizationTerms.Meta.Popup.Setting.DeleteAccount, AskToDelete, ButtonLook.Danger).AtLeast(340).Named("delete"))
        : Page("account-none", LocalizationTerms.Meta.Popup.Setting.AccountDescription,
            Button(LocalizationTerms.Meta.Popup.Setting.ConnectGoogle, AskToSignIn).AtLeast(400).Named("sign in"));

    Component Page(string picture, string words, params ReadOnlySpan<Component?> buttons) =>
        Panel(Look.Normal, LocalizationTerms.Meta.Popup.Setting.AccountTitle, CloseSelf, Icon(picture, 190),
            GoogleSignInPref.IsSignedIn && SaveSystemManager.AccountName is { Length: > 0 } name ? ExternalText(name).Sized(48) : null, Speech(words).Sized(38).Wide(720), Row(Theme.Gap, buttons));

    internal static string SignOutQuestion => $"{LocalizationTerms.Fixed.Account.SignOutQuestion}\n{LocalizationTerms.Gardens.SignOut}";

    static void AskToSignIn() => Ask(LocalizationTerms.Fixed.Account.SignInTitle, LocalizationTerms.Fixed.Account.SignInQuestion, Cloud.SignIn, isDangerous: false);
    static void AskToSignOut() => Ask(LocalizationTerms.Fixed.Account.SignOutTitle, SignOutQuestion, SignOut);
    void AskToDelete() => Ask(LocalizationTerms.Fixed.Account.DeleteTitle, $"{LocalizationTerms.Fixed.Account.DeleteQuestion}\n{LocalizationTerms.Gardens.Delete}", Delete);

    async Task Delete()
    {
        if (shown == JwtPrefs.SigninInfo.LoadUsername()) await Cloud.DeleteAccount();
        else ErrorPopup.Show(LocalizationTerms.SignIn.Failed);
    }

    internal static async Task SignOut()
    {
        bool hadAccount = GoogleSignInPref.IsSignedIn;
        if (await Cloud.TryToSignOut()) return;
        if (Cloud.Newer != null) await ChooseAndSignOut();
        else if (hadAccount && !GoogleSignInPref.IsSignedIn) ErrorPopup.Show(LocalizationTerms.SignIn.LinkedElsewhere);  // no server has this garden
        else Ask(LocalizationTerms.Fixed.Account.SignOutTitle, LocalizationTerms.SignIn.NotSaved, Cloud.BeginAnew, isDangerous: true);
    }

    /// <summary>Closed without an answer, they stay.</summary>
    static async Task ChooseAndSignOut()
    {
        await Cloud.AskWhichToKeep(thenSignsOut: true);
        if (Cloud.Newer == null && !Run.Current.Get<Restart>().IsAsked) await SignOut();
    }

    static void Ask(string title, string question, Func<Task> yes, bool isDangerous = true) =>
        Ask(title, question, () => Run.Current.Watch(yes(), "the account"), isDangerous);

    static void Ask(string title, string question, Action yes, bool isDangerous) => MainContainer.PopupManager.ShowDialog<YesNoPopup>(YesNoPopup.Path)
        .SetConfig(question, yes, null, null, isDangerous, YesNoMessageType.Info, LocalizationTerms.Fixed.Answer.Confirm, LocalizationTerms.Fixed.Answer.Cancel, title);
}
