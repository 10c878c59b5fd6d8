using Wemble.Ui;
using static Wemble.Ui.Kit;

namespace Wemble.Tournaments;

/// <summary>The player has won every level of this version; the contest has more.</summary>
public sealed class UpdateForNewLevel : MessagePopup
{
    protected override Component Build() => ChallengePref.IsActive
        ? Notice(LocalizationTerms.Meta.Popup.NewLevels.Title, Parts.Icon("champions-cup", 320), LocalizationTerms.Contest.Champions.NewLevels,
            Button(ChallengePref.IsUserAddedToTournament ? LocalizationTerms.Fixed.Tournament.Continue : LocalizationTerms.Fixed.Tournament.Start, GoOn).AtLeast(400).Named("go on"))
        : Notice(LocalizationTerms.Meta.Popup.NewLevels.Title, Parts.Figure("niloo", 360, "happy"), LocalizationTerms.Meta.Popup.NewLevels.Text,
            Button(LocalizationTerms.General.Utils.Ok, CloseSelf).AtLeast(300).Named("go on"));

    void GoOn()
    {
        CloseNow();
        TournamentIconView.ShowPreparedDialog(joinsByItself: true);
    }
}
