using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Online;

/// <summary>Name and password of an account; for a new one the password twice.</summary>
public sealed class SignInPopup : BasePopup
{
    public const string Path = "popups/sign-in";

    const float Width = 690, NameWidth = 220;
    const int LongestName = 24, ShortestPassword = 8;

    readonly TaskCompletionSource<SocialAuthData?> answer = new();
    Field[] fields = [];
    string trouble = "";
    bool isNew, isAsking;

    /// <summary>Null once it has closed without one.</summary>
    public Task<SocialAuthData?> Answer => answer.Task;

    static string WhereKept => Web.IsOwn(ServerAddresses.Root)
        ? LocalizationTerms.SignIn.KeptHere : string.Format(LocalizationTerms.SignIn.KeptAt, ServerAddresses.Root.Host);

    protected override Component Build()
    {
        string[] names = [LocalizationTerms.SignIn.Name, LocalizationTerms.SignIn.Password, LocalizationTerms.SignIn.PasswordAgain];
        fields = [.. Enumerable.Range(0, isNew ? 3 : 2).Select(MakeField)];
        return Panel(Look.Normal, isNew ? LocalizationTerms.SignIn.NewAccount : LocalizationTerms.Fixed.Account.SignInTitle, CloseSelf,
            Column(4, Caption(WhereKept).Sized(30), Caption(LocalizationTerms.SignIn.NoRecovery).Sized(30),
                isNew ? null : Caption(LocalizationTerms.SignIn.Replaces).Sized(30)),
            Column(Theme.Inner, [.. fields.Select((field, i) => Row(0, Text(names[i]).Sized(30).OneLine().To(Side.Start).Wide(NameWidth), field))]),
            Text("").Shows(() => trouble, words => words).Sized(32).Coloured(ButtonLook.Danger.Outline).OneLine().Size(Width, 44),
            Row(Theme.Gap,
                Button(isNew ? LocalizationTerms.SignIn.Make : LocalizationTerms.SignIn.Enter, Confirm).AtLeast(320).Named("confirm"),
                Button(isNew ? LocalizationTerms.SignIn.HaveOne : LocalizationTerms.SignIn.NewAccount, Turn, ButtonLook.Secondary).AtLeast(320).Named("other way")));
    }

    /// <summary>Enter leads to the next field, and from the last one on.</summary>
    Field MakeField(int place)
    {
        var field = Field(Width - NameWidth, fields.ElementAtOrDefault(place)?.Text ?? "", "", _ => GoOnFrom(place)).Named($"field {place + 1}");
        (field.IsHidden, field.MaxLetters) = place == 0 ? (false, LongestName) : (true, 64);
        field.Changed += _ => trouble = "";
        return field;
    }

    void GoOnFrom(int place)
    {
        if (place + 1 < fields.Length) fields[place + 1].Activate();
        else Confirm();
    }

    protected override void Started() => fields[0].Activate();
    protected override void Destroyed() => answer.TrySetResult(null);

    void Turn()
    {
        (isNew, trouble) = (!isNew, "");
        Rebuild();
        fields[0].Activate();
    }

    void Confirm()
    {
        if (isAsking) return;
        if (fields[0].Text.Trim() is var name && (name.Length < 3 || !name.All(char.IsLetterOrDigit))) Refuse(LocalizationTerms.SignIn.BadName, fields[0]);
        else if (fields[1].Text.Length < ShortestPassword) Refuse(LocalizationTerms.SignIn.ShortPassword, fields[1]);
        else if (isNew && fields[2].Text != fields[1].Text) Refuse(LocalizationTerms.SignIn.NotTheSame, fields[2]);
        else Run.Watch(Ask(), "the sign-in");
    }

    /// <summary>The player types on where it went wrong.</summary>
    void Refuse(string words, Field at)
    {
        trouble = words;
        at.ActivateToReplace();
    }

    async Task Ask()
    {
        isAsking = true;
        var response = await Waiting.For(
            () => SignInService.Ask<SocialAuthData>(isNew ? "new" : "signin", new { account_name = fields[0].Text.Trim(), password = fields[1].Text }));
        isAsking = false;
        if (IsGone) return;
        if (response.ParsedBody is not { token.Length: > 0, email: not null } who)
        {
            Refuse(response.Refusal ?? LocalizationTerms.Fixed.Account.GoogleNetworkError, fields[isNew ? 0 : 1]);
            return;
        }
        CloseNow();
        answer.TrySetResult(who);
    }
}
