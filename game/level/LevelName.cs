using static Wemble.Ui.Kit;

namespace Wemble.Level;

/// <summary>The level's name for the player, such as "Level 12", in the current language.</summary>
static class LevelName
{
    public static string Of(int number) => $"{LocalizationTerms.General.Utils.Level} {Digits(number)}";

    /// <summary>The name of the player's current level in the tournament, which numbers its levels itself.</summary>
    public static string OfTournamentLevel => Of(TournamentPref.CurrentLevel);
}
