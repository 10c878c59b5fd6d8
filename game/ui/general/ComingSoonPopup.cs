using static Wemble.Ui.Kit;

namespace Wemble.Ui;

/// <summary>Opened by buttons of features that are not finished yet.</summary>
public sealed class ComingSoonPopup : MessagePopup
{
    public const string Path = "popups/coming-soon";

    protected override Component Build() => Notice(LocalizationTerms.General.Utils.ComingSoon, Parts.Figure("agha-joon", 340, "work"),
        LocalizationTerms.Meta.Popup.ComingSoon, Button(LocalizationTerms.General.Utils.Ok, CloseSelf).AtLeast(300).Named("go on"));
}
