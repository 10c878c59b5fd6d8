using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.LiveOps;

/// <summary>The dialog in which the player enters a name, either for the cat or for themselves.</summary>
public sealed class TournamentUsernamePopup : BasePopup
{
    public const string Path = "popups/username";
    const int MinLengthForPlayer = 3, MinLengthForCat = 2, MaxLength = 16;
    const char ZeroWidthNonJoiner = '\u200C', ZeroWidthJoiner = '\u200D';

    string currentName = "";
    Action<string> onNameSaved = _ => { };
    Field? field;
    bool isForPlayer, isForced, isSaving;

    /// <summary>Whether the dialog was opened because the player needs a name for the teams (clans).</summary>
    public bool OpenFromClan { get; set; }

    /// <summary>Asks for the cat's name.</summary>
    public void Config(string currentCatName) => currentName = currentCatName;

    /// <param name="isForced">Whether the player must enter a name before the dialog can be closed.</param>
    public void AskForPlayersName(bool isForced)
    {
        isForPlayer = true;
        this.isForced = isForced;
        currentName = TournamentPref.Username ?? "";
    }

    /// <param name="listener">Called when a name has been saved.</param>
    public void OnSaved(Action<string> listener) => onNameSaved = listener;

    protected override Component Build()
    {
        string hint = isForPlayer
            ? LocalizationTerms.Meta.Popup.TournamentUsernamePopup.Placeholder : LocalizationTerms.General.Feature.Cat.Name;
        field = Field(600, currentName, hint, _ => Confirm());
        field.MaxLetters = MaxLength;
        return Panel(Look.Normal, Title,
            isForced ? null : Close,
            isForPlayer ? Figure("toranj", 300, "happy") : null,
            Speech(isForPlayer ? LocalizationTerms.Meta.Popup.TournamentUsernamePopup.Caption
                : LocalizationTerms.Meta.Popup.CatProfile.Question).Sized(38),
            field,
            Button(LocalizationTerms.General.Utils.Confirm, Confirm).AtLeast(300).Named("confirm"));
    }

    string Title
    {
        get
        {
            if (!isForPlayer) return LocalizationTerms.Meta.Popup.CatProfile.Title;
            return isForced ? LocalizationTerms.Story.PlayerName.Title : LocalizationTerms.Meta.Popup.Profile.ProfileName;
        }
    }

    /// <summary>Selects the text in the field, so that the player can type at once.</summary>
    protected override void Started() => Object.Later(0, () => field?.ActivateToReplace());

    public override void OnPanelShownInTop() => field?.Deactivate();

    /// <summary>Called when an error message has been closed. The player can correct the name or send it again.</summary>
    public override void OnTopPanelRemoved() => field?.Activate();

    public override void CloseSelf()
    {
        if (!isForced) base.CloseSelf();
    }

    public void Confirm()
    {
        if (isSaving || IsClosing) return;
        // Zero-width characters may be left over from removed emoji. A name of these alone would be invisible.
        string name = StringUtility.RemoveEmojis(field!.Text).CleanFromCode().CleanForPersian()
            .Trim(' ', ZeroWidthNonJoiner, ZeroWidthJoiner);
        string error = ErrorIn(name);
        if (error != "")
        {
            PurchaseFeedback.ShowFailure(error);
            return;
        }
        if (isForPlayer)
        {
            Run.Watch(SaveUserName(name), "saving the name");
            return;
        }
        CatProfilePrefs.SetCatName(name);  // the same dialog asks for the name of the player's cat
        Finish(name);
    }

    /// <returns>An empty text if the name is long enough.</returns>
    string ErrorIn(string name)
    {
        int minLength = isForPlayer ? MinLengthForPlayer : MinLengthForCat;
        if (name.Length >= minLength) return "";

        // The first error asks for a name. The second one says that the name is too short.
        if (isForPlayer && name == "") return LocalizationTerms.Meta.Popup.Setting.Profile.NameError1;
        if (isForPlayer) return LocalizationTerms.Meta.Popup.Setting.Profile.NameError2;
        if (name == "") return LocalizationTerms.General.Feature.Cat.NameError1;
        return LocalizationTerms.General.Feature.Cat.NameError2;
    }

    async Task SaveUserName(string name)
    {
        string? savedName;
        if (OpenFromClan)
        {
            savedName = name;  // the teams open after this dialog, and the game then sends the name to the teams' server
        }
        else
        {
            isSaving = true;
            var answer = await Waiting.For(() => TournamentApi.SetUsername(name));
            isSaving = false;
            savedName = answer.Data?.username;
        }

        // The story waits for a forced dialog, so the name counts even if the server can't be reached.
        if (savedName == null && isForced) savedName = name;

        if (savedName == null)
        {
            PurchaseFeedback.ShowFailure(LocalizationTerms.General.Error.SendingData);
            return;
        }
        TournamentPref.Username = savedName;
        Finish(savedName);
    }

    void Finish(string name)
    {
        isForced = false;  // CloseSelf doesn't close a forced dialog
        onNameSaved(name);
        if (!IsGone) Close();
    }
}
