using Wemble.Ui;
using static Wemble.Ui.Kit;

namespace Wemble.Tournaments;

/// <summary>Shown when the player has finished all levels of this version. Offers the Champions' Contest if it's active.</summary>
public sealed class UpdateForNewLevel : MessagePopup
{
    protected override Component Build() => ChampionsPref.IsActive
        ? Notice(LocalizationTerms.Meta.Popup.NewLevels.Title, Parts.Icon("champions-cup", 320),
            LocalizationTerms.Contest.Champions.NewLevels,
            Button(ChampionsPref.IsUserAddedToTournament
                ? LocalizationTerms.Fixed.Tournament.Continue : LocalizationTerms.Fixed.Tournament.Start, OpenContest)
                .AtLeast(400).Named("go on"))
        : Notice(LocalizationTerms.Meta.Popup.NewLevels.Title, Parts.Figure("niloo", 360, "happy"),
            LocalizationTerms.Meta.Popup.NewLevels.Text,
            Button(LocalizationTerms.General.Utils.Ok, CloseSelf).AtLeast(300).Named("go on"));

    void OpenContest()
    {
        CloseNow();
        TournamentIconView.ShowPreparedDialog(joinsAutomatically: true);
    }
}
