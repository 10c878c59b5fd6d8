using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Meta;

/// <summary>
/// Lets the player choose the language. Each language is written in its own script, so that players also find theirs if the game is set to
/// a language that they can't read.
/// </summary>
public sealed class SelectLanguagePopup : BasePopup
{
    public const string Path = "popups/select-language";

    protected override Component Build() => Panel(Look.Normal, LocalizationTerms.Meta.Popup.Setting.Language, Close,
        Speech(LocalizationTerms.Meta.Popup.Setting.ChooseLanguage).Sized(38),
        Row(36,
            Choice("language-fa", "فارسی", Localization.WemblePersian),
            Choice("language-en", "English", Localization.WembleEnglish)),
        Space(0, 4));

    Component Choice(string picture, string name, string language)
    {
        bool isChosen = Run.Get<Localization>().Language == language;
        return Button(Column(14, Icon(picture, 130), Text(name).Sized(44)), () => Choose(language), ButtonLook.Slot)
            .Size(300, 270).Named(name)
            .Holding(isChosen ? Icon("icon-check", 76).At(1, 0, 2, -4) : null);
    }

    void Choose(string language)
    {
        Run.Get<Localization>().Language = language;
        Close();
    }
}
