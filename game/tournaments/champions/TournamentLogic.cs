using Wemble.Foundation;

namespace Wemble.Tournaments;

/// <summary>
/// The contest after the last level, as far as one of its levels counts for it. Nothing starts such a level yet, and no server
/// hears of the cups.
/// </summary>
public static class TournamentLogic
{
    public static void StatPlayingLevel()
    {
        if (TournamentPref.LastLevelPlayed != TournamentPref.CurrentLevel) TournamentPref.LastLevelPlayedCount = 1;
        TournamentPref.LastLevelPlayed = TournamentPref.CurrentLevel;
    }

    public static int GetCupByPlayedTurn(int turn, bool isHard) => (isHard ? 2 : 1) * turn switch { 1 => 10, 2 => 7, 3 => 5, _ => 3 };

    public static void GoToNextLevel() => TournamentPref.CurrentLevel++;
    public static void IncreaseScore(int cups) => TournamentPref.CurrentCup += cups;
}
