using Wemble.Ui;
using static Wemble.Ui.Kit;

namespace Wemble.Tournaments;

/// <summary>Shows all leagues, and which one the player is in.</summary>
sealed class TournamentPlayerLeagueInfo : BasePopup
{
    public const string Path = "popups/leagues";

    protected override Component Build() => Panel(Look.Normal, LocalizationTerms.Contest.Race.Leagues, CloseSelf,
        LeagueLadder.Make(RocketTournamentLogic.Current.League, 240, showsNames: true),
        Speech(LocalizationTerms.Contest.Race.Rule4).Sized(36),
        Button(LocalizationTerms.General.Utils.Ok, CloseSelf).AtLeast(360).Named("go on")).Wide(1490);
}
