namespace Wemble.Stage;

/// <summary>In which ranges the planner bot's results should lie, for levels of one difficulty. Shares are in percent.</summary>
/// <param name="MaxTapsWithoutProgress">The largest number of taps in a row without progress, at most.</param>
/// <param name="SpecialsTapped">How many of the special items that the bot makes it should also tap.</param>
/// <param name="SpreadOfMoves">
/// How much luck may decide, at most: the number of moves that is enough in 85 % of the games, divided by the median.
/// </param>
/// <param name="Shuffles">Shuffles in a game, at most.</param>
sealed record LevelAim(string Name, Bounds Wins, Bounds MovesLeft, int MaxTapsWithoutProgress, Bounds SpecialsTapped, double SpreadOfMoves,
    double Shuffles)
{
    /// <summary>Up to this level, a player who always taps what the game's hint shows wins every game.</summary>
    public const int LastSafeLevel = 4;

    /// <summary>Up to this level, a player who always taps what the game's hint shows wins nearly every game.</summary>
    public const int LastGentleLevel = 5;

    /// <summary>Up to this level, a player who taps at random half of the time still wins most games.</summary>
    public const int LastCasualLevel = 10;

    /// <summary>How many percent more games the planner should win than a bot that taps at random.</summary>
    public const int MinLeadOverRandom = 25;

    /// <summary>"Most games" are more than this percentage.</summary>
    public const int HalfOfGames = 50;

    /// <summary>"Nearly every game" is at least this percentage.</summary>
    public const int NearlyAllGames = 97;

    static readonly LevelAim normal =
        new("normal", new(85, 92), new(5, 14), MaxTapsWithoutProgress: 7, new(50, 65), SpreadOfMoves: 1.8, Shuffles: 0);
    static readonly LevelAim gentle = normal with { Name = "gentle", Wins = new(NearlyAllGames, 100) };

    // In hard levels, the bot should tap 60 % of the special items, in super-hard ones 65 %. As with the wins, 5 % more or less are fine.
    static readonly LevelAim hard =
        new("hard", new(50, 60), new(4, 10), MaxTapsWithoutProgress: 10, new(55, 65), SpreadOfMoves: 1.8, Shuffles: 0);
    static readonly LevelAim super =
        new("super", new(35, 45), new(3, 7), MaxTapsWithoutProgress: 10, new(60, 70), SpreadOfMoves: 1.6, Shuffles: .1);

    public static readonly LevelAim[] All = [gentle, normal, hard, super];

    public static LevelAim Of(LevelPlan plan) => plan.Looks switch
    {
        DifficultyUi.Super => super,
        DifficultyUi.Difficult => hard,
        _ => plan.Number <= LastGentleLevel ? gentle : normal,
    };

    public override string ToString() =>
        $"{Name}|{Wins}|{MovesLeft}|to {MaxTapsWithoutProgress}|{SpecialsTapped}|to {SpreadOfMoves}|{Shuffles:0.0}";
}

/// <summary>A range of numbers. Both ends belong to it.</summary>
readonly record struct Bounds(int Min, int Max)
{
    public double Middle => (Min + Max) / 2.0;

    /// <returns>One of the two texts if the value lies below or above the range, otherwise null.</returns>
    public string? RemarkOn(double value, string below, string above)
    {
        if (value < Min) return below;
        if (value > Max) return above;
        return null;
    }

    public override string ToString() => $"{Min} to {Max}";
}
