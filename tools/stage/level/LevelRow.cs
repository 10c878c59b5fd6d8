namespace Wemble.Stage;

/// <summary>One level's line in the table of levels. Shares are in percent.</summary>
/// <param name="Spread">Moves needed when they don't run out: the 85th percentile over the median.</param>
/// <param name="Kept">Games in which the promise came true.</param>
sealed record LevelRow(LevelPlan Plan, int Moves, int MovesForAim, LevelSummary Games, double Spread, double Kept, double Casual, double Hints, double Random)
{
    public const string Head = "Level|Idea|Kind|Moves|Moves for the aim|Planner|Casual|Hints|Random|Left at a win|Longest dry|Specials tapped"
        + "|Needed, 85th / median|Shuffles|Fun|Promise|Kept|Remarks";

    LevelAim Aim => LevelAim.Of(Plan);
    double Planner => Math.Round(100 * Games.Wins, 1);
    double? SpecialsTapped => Games.SpecialsTapped is { } share ? Math.Round(100 * share, 1) : null;

    /// <summary>Every figure that lies outside its band.</summary>
    public IEnumerable<string> Misses() => new[]
    {
        Aim.Wins.Miss(Planner, "too hard", "too easy"),
        Aim.MovesLeft.Miss(Games.MovesLeft, "too few moves left", "too many moves left"),
        Games.LongestDry > Aim.LongestDry ? "long without progress" : null,
        SpecialsTapped is { } tapped ? Aim.SpecialsTapped.Miss(tapped, "too few specials tapped", "too many specials tapped") : null,
        Spread > Aim.Spread ? "luck decides" : null,
        Math.Round(Games.Shuffles, 1, MidpointRounding.AwayFromZero) > Aim.Shuffles ? "shuffles" : null,
        Plan.Number > LevelAim.LastGentleLevel && Planner - Random < LevelAim.LeadOverChance ? "thinking helps little" : null,
        Plan.Number <= LevelAim.LastGentleLevel && Hints < (Plan.Number <= LevelAim.LastSafeLevel ? 100 : LevelAim.NearlyAll) ? "what blinks can lose it" : null,
        Plan.Number <= LevelAim.LastCasualLevel && Casual <= LevelAim.Most ? "a wall for beginners" : null,
        Kept <= LevelAim.Most ? "promise not kept" : null,
    }.OfType<string>();

    public override string ToString() =>
        $"{Plan.Number}|{Plan.Idea}|{Aim.Name}|{Moves}|{MovesForAim}|{Planner:0.0}|{Casual:0}|{Hints:0.#}|{Random:0}|{Games.MovesLeft}|{Games.LongestDry}"
        + $"|{SpecialsTapped?.ToString("0.0") ?? "none made"}|{Spread:0.00}|{Games.Shuffles:0.00}|{Plan.Fun}|{Plan.Promise.Words}|{Kept:0}|{string.Join(", ", Misses())}";
}
