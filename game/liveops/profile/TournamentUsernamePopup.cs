using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.LiveOps;

/// <summary>Asks for a name: the cat's, or the player's own.</summary>
public sealed class TournamentUsernamePopup : BasePopup
{
    public const string Path = "popups/username";
    const int LeastLetters = 3, LeastLettersOfACat = 2, MostLetters = 16;
    const char HalfSpace = '\u200C', Joiner = '\u200D';

    string current = "", mistake = "";
    Action<string> onInputFieldChanged = _ => { };
    Field? field;
    bool isForPlayer, isForced, isSaving;

    /// <summary>The teams keep names themselves: it is stored without asking the tournament's server.</summary>
    public bool OpenFromClan { get; set; }

    /// <summary>For the cat.</summary>
    public void Config(string currentUsername) => current = currentUsername;

    /// <param name="isForced">It does not close before it has a name.</param>
    public void AskForPlayersName(bool isForced) => (isForPlayer, this.isForced, current) = (true, isForced, TournamentPref.Username ?? "");

    /// <summary>Told when a name has been stored.</summary>
    public void OnInputFieldChanged(Action<string> listener) => onInputFieldChanged = listener;

    protected override Component Build()
    {
        string hint = isForPlayer ? LocalizationTerms.Meta.Popup.TournamentUsernamePopup.Placeholder : LocalizationTerms.General.Feature.Cat.Name;
        field = Field(600, current, hint, _ => Confirm());
        field.MaxLetters = MostLetters;
        field.Changed += _ => mistake = "";
        return Panel(Look.Normal, Title,
            isForced ? null : Close,
            isForPlayer ? Figure("toranj", 300, "happy") : null,
            Speech(isForPlayer ? LocalizationTerms.Meta.Popup.TournamentUsernamePopup.Caption : LocalizationTerms.Meta.Popup.CatProfile.Question).Sized(38),
            field,
            Speech("").Sized(32).Coloured(ButtonLook.Danger.Outline).Shows(() => mistake, m => m),
            Button(LocalizationTerms.General.Utils.Confirm, Confirm).AtLeast(300).Named("confirm"));
    }

    string Title => !isForPlayer ? LocalizationTerms.Meta.Popup.CatProfile.Title
        : isForced ? LocalizationTerms.Story.PlayerName.Title : LocalizationTerms.Meta.Popup.Profile.ProfileName;

    /// <summary>Nobody has to find the field first, or to clear it.</summary>
    protected override void Started() => Object.Later(0, () => field?.ActivateToReplace());

    public override void OnPanelShownInTop() => field?.Deactivate();

    /// <summary>After a failure the name can be mended, or sent again.</summary>
    public override void OnTopPanelRemoved() => field?.Activate();

    public override void CloseSelf()
    {
        if (!isForced) base.CloseSelf();
    }

    public void Confirm()
    {
        if (isSaving || IsClosing) return;
        // What joins letters, or joined emoji, is nothing by itself: such a name could not be seen.
        string name = StringUtility.RemoveEmojis(field!.Text).CleanFromCode().CleanForPersian().Trim(' ', HalfSpace, Joiner);
        mistake = MistakeIn(name);
        if (mistake != "") field.Activate();
        else if (isForPlayer) Run.Watch(SaveUserName(name), "saving the name");
        else
        {
            CatProfilePrefs.SetCatName(name);
            Finish(name);
        }
    }

    string MistakeIn(string name)
    {
        if (name.Length >= (isForPlayer ? LeastLetters : LeastLettersOfACat)) return "";
        if (isForPlayer) return name == "" ? LocalizationTerms.Meta.Popup.Setting.Profile.NameError1 : LocalizationTerms.Meta.Popup.Setting.Profile.NameError2;
        return name == "" ? LocalizationTerms.General.Feature.Cat.NameError1 : LocalizationTerms.General.Feature.Cat.NameError2;
    }

    async Task SaveUserName(string name)
    {
        isSaving = true;
        string? saved = OpenFromClan ? name : (await Waiting.For(() => TournamentApi.SetUsername(name))).Data?.username;
        isSaving = false;
        // The story must go on without a server too; a contest sends name and face again before it is joined.
        if ((saved ?? (isForced ? name : null)) is { } kept) Finish(TournamentPref.Username = kept);
        else PurchaseFeedback.ShowFailure(LocalizationTerms.General.Error.SendingData);
    }

    void Finish(string name)
    {
        isForced = false;
        onInputFieldChanged(name);
        if (!IsGone) Close();
    }
}
