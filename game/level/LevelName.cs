using static Wemble.Ui.Kit;

namespace Wemble.Level;

/// <summary>The level's name for the player, such as "Level 12", in the current language.</summary>
static class LevelName
{
    /// <param name="isOfTournament">Uses the number of the current tournament level instead of <paramref name="number"/>.</param>
    public static string Of(int number, bool isOfTournament = false) =>
        $"{LocalizationTerms.General.Utils.Level} {Digits(isOfTournament ? TournamentPref.CurrentLevel : number)}";
}
