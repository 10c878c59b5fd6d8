using Wemble.Host;
using Wemble.Ui;
using static Wemble.Ui.Kit;

namespace Wemble.Meta;

/// <summary>The player has won every level of this version.</summary>
public sealed class UpdateForNewLevel : MessagePopup
{
    public const string Path = "popups/update-for-new-level";

    protected override Component Build() => Notice(LocalizationTerms.Meta.Popup.NewLevels.Title, Parts.Figure("niloo", 360, "happy"),
        LocalizationTerms.Meta.Popup.NewLevels.Text, Button(LocalizationTerms.General.Utils.Ok, CloseSelf).AtLeast(300));
}
