using static Wemble.Ui.Kit;

namespace Wemble.Level;

/// <summary>"Level 12", in the player's language.</summary>
static class LevelName
{
    /// <param name="isOfTournament">A tournament counts its own levels, whichever boards it plays.</param>
    public static string Of(int number, bool isOfTournament = false) =>
        $"{LocalizationTerms.General.Utils.Level} {Digits(isOfTournament ? TournamentPref.CurrentLevel : number)}";
}
