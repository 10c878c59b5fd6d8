namespace Wemble.Stage;

/// <summary>How the bots fared in one level: its row in the table that <c>stage levels</c> writes. Shares are in percent.</summary>
/// <param name="PlannerGames">The planner bot's games.</param>
/// <param name="MovesForAim">The number of moves with which the planner would win the wanted share of its games.</param>
/// <param name="SpreadOfMoves">
/// How much luck decides: the number of moves that is enough in 85 % of the games, divided by the median.
/// </param>
/// <param name="PromiseKept">In how many games the promise of the level came true.</param>
/// <param name="CasualWins">How many games the casual bot wins.</param>
/// <param name="HintWins">How many games a bot wins that always taps what the game's hint shows.</param>
/// <param name="RandomWins">How many games a bot wins that taps at random.</param>
sealed record LevelRow(LevelPlan Plan, int Moves, int MovesForAim, LevelSummary PlannerGames, double SpreadOfMoves, double PromiseKept,
    double CasualWins, double HintWins, double RandomWins)
{
    public const string Head =
        "Level|Idea|Kind|Moves|Moves for the aim|Planner|Casual|Hints|Random|Left at a win|Longest dry|Specials tapped"
        + "|Needed, 85th / median|Shuffles|Fun|Promise|Kept|Remarks";

    LevelAim Aim => LevelAim.Of(Plan);
    double PlannerWins => Math.Round(100 * PlannerGames.WinShare, 1);
    double? SpecialsTapped => PlannerGames.SpecialsTapped is { } share ? Math.Round(100 * share, 1) : null;

    /// <summary>A remark on every result that lies outside its range. <see cref="Aim"/> has the ranges for levels of this kind.</summary>
    public IEnumerable<string> Remarks()
    {
        string?[] remarks =
        [
            Aim.Wins.RemarkOn(PlannerWins, "too hard", "too easy"),
            Aim.MovesLeft.RemarkOn(PlannerGames.MovesLeft, "too few moves left", "too many moves left"),
            PlannerGames.MaxTapsWithoutProgress > Aim.MaxTapsWithoutProgress ? "long without progress" : null,
            SpecialsTapped == null ? null
                : Aim.SpecialsTapped.RemarkOn(SpecialsTapped.Value, "too few specials tapped", "too many specials tapped"),
            SpreadOfMoves > Aim.SpreadOfMoves ? "luck decides" : null,

            // The aim has one decimal, so the average is rounded to one decimal too.
            Math.Round(PlannerGames.Shuffles, 1, MidpointRounding.AwayFromZero) > Aim.Shuffles ? "shuffles" : null,
            IsPlannerHardlyBetterThanRandom ? "thinking helps little" : null,
            LosesWithHints ? "what blinks can lose it" : null,  // a player who follows the blinking hints can lose the level
            Plan.Number <= LevelAim.LastCasualLevel && CasualWins <= LevelAim.HalfOfGames ? "a wall for beginners" : null,

            // The level's author promises a tap that makes the level fun, for example a rocket that collects four crates.
            PromiseKept <= LevelAim.HalfOfGames ? "promise not kept" : null,
        ];
        return remarks.OfType<string>();
    }

    bool IsPlannerHardlyBetterThanRandom =>
        Plan.Number > LevelAim.LastGentleLevel && PlannerWins - RandomWins < LevelAim.MinLeadOverRandom;

    /// <summary>Whether a player who always taps what the hint shows loses too often. This only matters in the first levels.</summary>
    bool LosesWithHints
    {
        get
        {
            if (Plan.Number > LevelAim.LastGentleLevel) return false;
            int minWins = Plan.Number <= LevelAim.LastSafeLevel ? 100 : LevelAim.NearlyAllGames;
            return HintWins < minWins;
        }
    }

    public override string ToString() =>
        $"{Plan.Number}|{Plan.Idea}|{Aim.Name}|{Moves}|{MovesForAim}|{PlannerWins:0.0}|{CasualWins:0}|{HintWins:0.#}|{RandomWins:0}"
        + $"|{PlannerGames.MovesLeft}|{PlannerGames.MaxTapsWithoutProgress}|{SpecialsTapped?.ToString("0.0") ?? "none made"}"
        + $"|{SpreadOfMoves:0.00}|{PlannerGames.Shuffles:0.00}"
        + $"|{Plan.Fun}|{Plan.Promise.Words}|{PromiseKept:0}|{string.Join(", ", Remarks())}";
}
