using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Online;

/// <summary>
/// The dialog in which the player signs in to their own account, or makes a new one. For a new account the password is asked for twice.
/// </summary>
public sealed class SignInPopup : BasePopup
{
    public const string Path = "popups/sign-in";

    const float Width = 690, NameWidth = 220;
    const int MinNameLength = 3, MaxNameLength = 24, MinPasswordLength = 8, MaxPasswordLength = 64;

    readonly TaskCompletionSource<SocialAuthData?> answer = new();

    /// <summary>The name, the password and, for a new account, the password again.</summary>
    Field[] fields = [];

    string errorText = "";

    /// <summary>Whether the dialog makes a new account.</summary>
    bool isNew;

    bool isWaitingForServer;

    /// <summary>The account that the player has signed in with. Null if they close the dialog.</summary>
    public Task<SocialAuthData?> Answer => answer.Task;

    /// <summary>Tells the player where the account is stored: on this computer or at a server.</summary>
    static string StoragePlaceText => Web.IsBuiltIn(ServerAddresses.Root)
        ? LocalizationTerms.SignIn.KeptHere
        : string.Format(LocalizationTerms.SignIn.KeptAt, ServerAddresses.Root.Host);

    protected override Component Build()
    {
        string[] labels = [LocalizationTerms.SignIn.Name, LocalizationTerms.SignIn.Password, LocalizationTerms.SignIn.PasswordAgain];
        fields = [.. Enumerable.Range(0, isNew ? 3 : 2).Select(MakeField)];
        return Panel(Look.Normal, isNew ? LocalizationTerms.SignIn.NewAccount : LocalizationTerms.Fixed.Account.SignInTitle, CloseSelf,
            Column(4, Caption(StoragePlaceText).Sized(30), Caption(LocalizationTerms.SignIn.NoRecovery).Sized(30),
                isNew ? null : Caption(LocalizationTerms.SignIn.Replaces).Sized(30)),
            Column(Theme.Inner,
                [.. fields.Select((field, i) => Row(0, Text(labels[i]).Sized(30).OneLine().To(Side.Start).Wide(NameWidth), field))]),
            Text("").Shows(() => errorText, text => text).Sized(32).Coloured(ButtonLook.Danger.Outline).OneLine().Size(Width, 44),
            Row(Theme.Gap,
                Button(isNew ? LocalizationTerms.SignIn.Make : LocalizationTerms.SignIn.Enter, Confirm).AtLeast(320).Named("confirm"),
                Button(isNew ? LocalizationTerms.SignIn.HaveOne : LocalizationTerms.SignIn.NewAccount, SwitchMode, ButtonLook.Secondary)
                    .AtLeast(320).Named("other way")));
    }

    Field MakeField(int index)
    {
        // The dialog may be built again: keep what the player has typed.
        string text = fields.ElementAtOrDefault(index)?.Text ?? "";
        var field = Field(Width - NameWidth, text, hint: "", submitted: _ => OnEnterKey(index)).Named($"field {index + 1}");
        bool isPassword = index > 0;
        field.HidesLetters = isPassword;
        field.MaxLetters = isPassword ? MaxPasswordLength : MaxNameLength;
        field.Changed += _ => errorText = "";
        return field;
    }

    /// <summary>Activates the next field. In the last field the enter key confirms the dialog.</summary>
    void OnEnterKey(int index)
    {
        if (index + 1 < fields.Length) fields[index + 1].Activate();
        else Confirm();
    }

    protected override void Started() => fields[0].Activate();
    protected override void Destroyed() => answer.TrySetResult(null);

    /// <summary>Switches between signing in and making a new account.</summary>
    void SwitchMode()
    {
        isNew = !isNew;
        errorText = "";
        Rebuild();
        fields[0].Activate();
    }

    void Confirm()
    {
        if (isWaitingForServer) return;
        string name = fields[0].Text.Trim();
        string password = fields[1].Text;
        if (name.Length < MinNameLength || !name.All(char.IsLetterOrDigit)) ShowError(LocalizationTerms.SignIn.BadName, fields[0]);
        else if (password.Length < MinPasswordLength) ShowError(LocalizationTerms.SignIn.ShortPassword, fields[1]);
        else if (isNew && fields[2].Text != password) ShowError(LocalizationTerms.SignIn.NotTheSame, fields[2]);
        else Run.Watch(SignIn(), "the sign-in");
    }

    /// <summary>Shows the error and activates the field that the player has to correct.</summary>
    void ShowError(string text, Field wrongField)
    {
        errorText = text;
        wrongField.ActivateToReplace();
    }

    async Task SignIn()
    {
        isWaitingForServer = true;
        string path = isNew ? "new" : "signin";
        var response = await Waiting.For(
            () => SignInService.Send<SocialAuthData>(path, new { account_name = fields[0].Text.Trim(), password = fields[1].Text }));
        isWaitingForServer = false;
        if (IsGone) return;
        var signedIn = response.ParsedBody;
        bool isSignedIn = signedIn is { token.Length: > 0, email: not null };
        if (!isSignedIn)
        {
            // The name of a new account may be taken. With an existing account, the password is probably wrong.
            var wrongField = isNew ? fields[0] : fields[1];
            ShowError(response.Refusal ?? LocalizationTerms.Fixed.Account.GoogleNetworkError, wrongField);
            return;
        }
        CloseNow();
        answer.TrySetResult(signedIn);
    }
}
