namespace Wemble.Stage;

/// <summary>The row of one level in the table of levels. Shares are in percent.</summary>
/// <param name="Games">The planner bot's games.</param>
/// <param name="MovesForAim">With how many moves the planner would win as often as it should.</param>
/// <param name="Spread">How much luck decides: the number of moves that is enough in 85 % of the games, divided by the median.</param>
/// <param name="Kept">In how many games the promise of the level came true.</param>
/// <param name="Casual">How many games the casual bot wins. The next two are the wins of the other bots.</param>
sealed record LevelRow(LevelPlan Plan, int Moves, int MovesForAim, LevelSummary Games, double Spread, double Kept, double Casual,
    double Hints, double Random)
{
    public const string Head =
        "Level|Idea|Kind|Moves|Moves for the aim|Planner|Casual|Hints|Random|Left at a win|Longest dry|Specials tapped"
        + "|Needed, 85th / median|Shuffles|Fun|Promise|Kept|Remarks";

    LevelAim Aim => LevelAim.Of(Plan);
    double Planner => Math.Round(100 * Games.Wins, 1);
    double? SpecialsTapped => Games.SpecialsTapped is { } share ? Math.Round(100 * share, 1) : null;

    /// <summary>A remark on every result that lies outside its range.</summary>
    public IEnumerable<string> Misses()
    {
        string?[] remarks =
        [
            Aim.Wins.Miss(Planner, "too hard", "too easy"),
            Aim.MovesLeft.Miss(Games.MovesLeft, "too few moves left", "too many moves left"),
            Games.LongestDry > Aim.LongestDry ? "long without progress" : null,
            SpecialsTapped is { } tapped ? Aim.SpecialsTapped.Miss(tapped, "too few specials tapped", "too many specials tapped") : null,
            Spread > Aim.Spread ? "luck decides" : null,
            Math.Round(Games.Shuffles, 1, MidpointRounding.AwayFromZero) > Aim.Shuffles ? "shuffles" : null,
            IsThinkingOfLittleUse ? "thinking helps little" : null,
            CanHintsLose ? "what blinks can lose it" : null,
            Plan.Number <= LevelAim.LastCasualLevel && Casual <= LevelAim.HalfOfGames ? "a wall for beginners" : null,
            Kept <= LevelAim.HalfOfGames ? "promise not kept" : null,
        ];
        return remarks.OfType<string>();
    }

    bool IsThinkingOfLittleUse => Plan.Number > LevelAim.LastGentleLevel && Planner - Random < LevelAim.MinLeadOverRandom;

    /// <summary>Whether a player who always taps what the hint shows loses too often. This only matters in the first levels.</summary>
    bool CanHintsLose
    {
        get
        {
            if (Plan.Number > LevelAim.LastGentleLevel) return false;
            int minWins = Plan.Number <= LevelAim.LastSafeLevel ? 100 : LevelAim.NearlyAllGames;
            return Hints < minWins;
        }
    }

    public override string ToString() =>
        $"{Plan.Number}|{Plan.Idea}|{Aim.Name}|{Moves}|{MovesForAim}|{Planner:0.0}|{Casual:0}|{Hints:0.#}|{Random:0}"
        + $"|{Games.MovesLeft}|{Games.LongestDry}|{SpecialsTapped?.ToString("0.0") ?? "none made"}|{Spread:0.00}|{Games.Shuffles:0.00}"
        + $"|{Plan.Fun}|{Plan.Promise.Words}|{Kept:0}|{string.Join(", ", Misses())}";
}
