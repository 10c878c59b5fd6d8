using static Wemble.Ui.Kit;

namespace Wemble.Ui;

/// <summary>Shown when the player wants to start a level that the game doesn't have.</summary>
public sealed class ComingSoonPopup : MessagePopup
{
    public const string Path = "popups/coming-soon";

    protected override Component Build() => Notice(LocalizationTerms.General.Utils.ComingSoon, Parts.Figure("agha-joon", 340, "work"),
        LocalizationTerms.Meta.Popup.ComingSoon, Button(LocalizationTerms.General.Utils.Ok, CloseSelf).AtLeast(300).Named("go on"));
}
