using Wemble.Online;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Meta;

/// <summary>Lets the player sign in with an account, sign out, or delete the account. Each action needs a confirmation.</summary>
public sealed class AccountPopup : BasePopup
{
    public const string Path = "popups/account";

    static SaveSystemManager Cloud => MainContainer.SaveSystemManager;

    /// <summary>
    /// The account for which this dialog was opened. If the game connects with another account while the dialog is open, that one must not
    /// be deleted.
    /// </summary>
    readonly string accountAtOpening = JwtPrefs.SigninInfo.LoadUsername();

    protected override bool HidesUnderOtherDialogs => true;

    /// <summary>Makes the button in the settings that opens this dialog.</summary>
    public static SettingsEntry Entry() => new(
        GoogleSignInPref.IsSignedIn ? "account" : "account-none",
        GoogleSignInPref.IsSignedIn
            ? LocalizationTerms.Meta.Popup.Setting.AccountTitle
            : LocalizationTerms.Meta.Popup.Setting.ConnectAccount,
        () => MainContainer.PopupManager.ShowDialog<AccountPopup>(Path)) { IsNew = NakamaPrefs.GetIconNotif() };

    /// <summary>The dialog appears without an animation.</summary>
    protected override void OnCreated() { }

    /// <summary>Closes the dialog without an animation and without a sound.</summary>
    public override void CloseSelf() => CloseAtOnce();

    protected override Component Build() => GoogleSignInPref.IsSignedIn
        ? Page("account", LocalizationTerms.Meta.Popup.Setting.DeleteAccountDescription,
            Button(LocalizationTerms.Meta.Popup.Setting.LogoutAccount, AskToSignOut, ButtonLook.Secondary).AtLeast(340).Named("sign out"),
            Button(LocalizationTerms.Meta.Popup.Setting.DeleteAccount, AskToDelete, ButtonLook.Danger).AtLeast(340).Named("delete"))
        : Page("account-none", LocalizationTerms.Meta.Popup.Setting.AccountDescription,
            Button(LocalizationTerms.Meta.Popup.Setting.ConnectGoogle, AskToSignIn).AtLeast(400).Named("sign in"));

    Component Page(string picture, string text, params ReadOnlySpan<Component?> buttons) =>
        Panel(Look.Normal, LocalizationTerms.Meta.Popup.Setting.AccountTitle, CloseSelf,
            Icon(picture, 190),
            GoogleSignInPref.IsSignedIn && SaveSystemManager.AccountName is { Length: > 0 } name ? ExternalText(name).Sized(48) : null,
            Speech(text).Sized(38).Wide(720),
            Row(Theme.Gap, buttons));

    static void AskToSignIn() =>
        Ask(LocalizationTerms.Fixed.Account.SignInTitle, LocalizationTerms.Fixed.Account.SignInQuestion, Cloud.SignIn, isDangerous: false);

    internal static string SignOutQuestion => $"{LocalizationTerms.Fixed.Account.SignOutQuestion}\n{LocalizationTerms.Gardens.SignOut}";

    static void AskToSignOut() => Ask(LocalizationTerms.Fixed.Account.SignOutTitle, SignOutQuestion, SignOut);

    void AskToDelete()
    {
        string question = $"{LocalizationTerms.Fixed.Account.DeleteQuestion}\n{LocalizationTerms.Gardens.Delete}";
        Ask(LocalizationTerms.Fixed.Account.DeleteTitle, question, Delete);
    }

    async Task Delete()
    {
        if (accountAtOpening == JwtPrefs.SigninInfo.LoadUsername()) await Cloud.DeleteAccount();
        else ErrorPopup.Show(LocalizationTerms.SignIn.Failed);
    }

    /// <summary>Signs out and begins a new game. The garden is uploaded first, so that the player can continue with it later.</summary>
    internal static async Task SignOut()
    {
        var result = await Cloud.TryToSignOut();
        if (result == SignOutResult.SignedOut) return;

        // The garden couldn't be uploaded.
        bool hasServerNewerGarden = Cloud.NewerGarden != null;
        if (hasServerNewerGarden) await ChooseGardenAndSignOut();
        else if (result == SignOutResult.AccountHasOtherGarden) ErrorPopup.Show(LocalizationTerms.SignIn.LinkedElsewhere);
        else Ask(LocalizationTerms.Fixed.Account.SignOutTitle, LocalizationTerms.SignIn.NotSaved, Cloud.BeginAnew);
    }

    /// <summary>
    /// Asks which garden to keep, and then signs out. If the player closes the question without an answer, they stay signed in.
    /// </summary>
    static async Task ChooseGardenAndSignOut()
    {
        await Cloud.AskWhichToKeep(signOutAfterRestart: true);

        // If the player has chosen the other garden, the game restarts with it and signs out afterwards.
        if (Cloud.NewerGarden == null && !Run.Current.Get<Restart>().IsRequested) await SignOut();
    }

    static void Ask(string title, string question, Func<Task> onConfirm, bool isDangerous = true) =>
        Ask(title, question, () => Run.Current.Watch(onConfirm(), "the account"), isDangerous);

    static void Ask(string title, string question, Action onConfirm, bool isDangerous = true)
    {
        var dialog = MainContainer.PopupManager.ShowDialog<YesNoPopup>(YesNoPopup.Path);
        dialog.SetConfig(
            question, onConfirm, whenNo: null, whenClosed: null, isDangerous, YesNoMessageType.Info,
            LocalizationTerms.Fixed.Answer.Confirm, LocalizationTerms.Fixed.Answer.Cancel, title);
    }
}
