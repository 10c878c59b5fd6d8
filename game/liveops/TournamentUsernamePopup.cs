using Wemble.Foundation;
using Wemble.Host;
using Wemble.Ui;
using static Wemble.Ui.Kit;

namespace Wemble.LiveOps;

/// <summary>Asks for a name: the cat's, as long as players have none of their own.</summary>
public sealed class TournamentUsernamePopup : BasePopup
{
    public const string Path = "popups/username";
    const int LeastLettersOfACat = 2, MostLetters = 16;

    string current = "", mistake = "";
    Action<string> onInputFieldChanged = _ => { };
    Field? field;

    public void Config(string currentUsername) => current = currentUsername;

    /// <summary>Told when a name has been stored.</summary>
    public void OnInputFieldChanged(Action<string> listener) => onInputFieldChanged = listener;

    protected override Component Build()
    {
        field = Field(600, current, LocalizationTerms.General.Feature.Cat.Name, _ => Confirm());
        field.MostLetters = MostLetters;
        return Panel(Look.Normal, LocalizationTerms.Meta.Popup.CatProfile.Title, Close,
            Speech(LocalizationTerms.Meta.Popup.CatProfile.Question).Sized(38),
            field,
            Speech("").Sized(32).Coloured(ButtonLook.Danger.Lip).Shows(() => mistake, m => m),
            Button(LocalizationTerms.General.Utils.Confirm, Confirm).AtLeast(300).Named("confirm"));
    }

    public void Confirm()
    {
        string name = field!.Text.Trim().CleanFromCode().CleanForPersian();
        if (NameSelectionValidator.IsSelectedNameValid(name, LeastLettersOfACat))
        {
            CatProfilePrefs.SetCatName(name);
            onInputFieldChanged(name);
            Close();
        }
        else mistake = name.Length == 0 ? LocalizationTerms.General.Feature.Cat.NameError1 : LocalizationTerms.General.Feature.Cat.NameError2;
    }
}
