using Wemble.Foundation;
using Wemble.Host;
using Wemble.Ui;
using static Wemble.Ui.Kit;

namespace Wemble.LiveOps;

/// <summary>Asks for a name: the cat's, or the player's own.</summary>
public sealed class TournamentUsernamePopup : BasePopup
{
    public const string Path = "popups/username";
    const int LeastLettersOfACat = 2, MostLetters = 16;

    string current = "", mistake = "";
    Action<string> onInputFieldChanged = _ => { };
    Field? field;
    bool isForPlayer, isNameMissing;

    public void Config(string currentUsername) => current = currentUsername;

    /// <param name="isForced">It does not close before it has a name.</param>
    public void AskForPlayersName(bool isForced) => (isForPlayer, isNameMissing, current) = (true, isForced, TournamentPref.Username ?? "");

    /// <summary>Told when a name has been stored.</summary>
    public void OnInputFieldChanged(Action<string> listener) => onInputFieldChanged = listener;

    protected override Component Build()
    {
        string hint = isForPlayer ? LocalizationTerms.Meta.Popup.TournamentUsernamePopup.Placeholder : LocalizationTerms.General.Feature.Cat.Name;
        field = Field(600, current, hint, _ => Confirm());
        field.MostLetters = MostLetters;
        return Panel(Look.Normal, isForPlayer ? LocalizationTerms.Story.PlayerName.Title : LocalizationTerms.Meta.Popup.CatProfile.Title,
            isNameMissing ? null : Close,
            isForPlayer ? Parts.Figure("toranj", 300, "happy") : null,
            Speech(isForPlayer ? LocalizationTerms.Meta.Popup.TournamentUsernamePopup.Caption : LocalizationTerms.Meta.Popup.CatProfile.Question).Sized(38),
            field,
            Speech("").Sized(32).Coloured(ButtonLook.Danger.Lip).Shows(() => mistake, m => m),
            Button(LocalizationTerms.General.Utils.Confirm, Confirm).AtLeast(300).Named("confirm"));
    }

    /// <summary>Nobody has to find the field first.</summary>
    protected override void Started() => Object.Later(0, () => field?.Activate());

    public override void CloseSelf()
    {
        if (!isNameMissing) base.CloseSelf();
    }

    public void Confirm()
    {
        string name = field!.Text.Trim().CleanFromCode().CleanForPersian();
        if (NameSelectionValidator.IsSelectedNameValid(name, isForPlayer ? NameSelectionValidator.DefaultMinimumValidLength : LeastLettersOfACat))
        {
            if (isForPlayer) TournamentPref.Username = name;
            else CatProfilePrefs.SetCatName(name);
            isNameMissing = false;
            onInputFieldChanged(name);
            Close();
        }
        else if (isForPlayer) mistake = LocalizationTerms.Story.PlayerName.Mistake;
        else mistake = name.Length == 0 ? LocalizationTerms.General.Feature.Cat.NameError1 : LocalizationTerms.General.Feature.Cat.NameError2;
    }
}
