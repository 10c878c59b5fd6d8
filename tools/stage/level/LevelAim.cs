namespace Wemble.Stage;

/// <summary>Where the planner's figures of a level should lie. Shares are in percent.</summary>
/// <param name="Spread">Moves needed: the 85th percentile over the median.</param>
sealed record LevelAim(string Name, Bounds Wins, Bounds MovesLeft, int LongestDry, Bounds SpecialsTapped, double Spread, double Shuffles)
{
    /// <summary>Up to here nobody loses who taps what blinks; in the level after it, hardly anybody.</summary>
    public const int LastSafeLevel = 4, LastGentleLevel = 5;

    /// <summary>Up to here a player who thinks at half the taps only still wins most games.</summary>
    public const int LastCasualLevel = 10;
    public const int LeadOverChance = 25, Most = 50, NearlyAll = 97;

    static readonly LevelAim normal = new("normal", new(85, 92), new(5, 14), LongestDry: 7, new(50, 65), Spread: 1.8, Shuffles: 0);
    static readonly LevelAim gentle = normal with { Name = "gentle", Wins = new(NearlyAll, 100) };

    // Of the specials 60 and 65 percent should be tapped: five points to either side, as for the wins.
    static readonly LevelAim hard = new("hard", new(50, 60), new(4, 10), LongestDry: 10, new(55, 65), Spread: 1.8, Shuffles: 0);
    static readonly LevelAim super = new("super", new(35, 45), new(3, 7), LongestDry: 10, new(60, 70), Spread: 1.6, Shuffles: .1);

    public static readonly LevelAim[] All = [gentle, normal, hard, super];

    public static LevelAim Of(LevelPlan plan) => plan.Looks switch
    {
        DifficultyUi.Super => super,
        DifficultyUi.Difficult => hard,
        _ => plan.Number <= LastGentleLevel ? gentle : normal,
    };

    public override string ToString() => $"{Name}|{Wins}|{MovesLeft}|to {LongestDry}|{SpecialsTapped}|to {Spread}|{Shuffles:0.0}";
}

/// <summary>Both ends belong to it.</summary>
readonly record struct Bounds(int Least, int Most)
{
    public double Middle => (Least + Most) / 2.0;

    /// <summary>What to say of a value outside; null for one inside.</summary>
    public string? Miss(double value, string below, string above) => value < Least ? below : value > Most ? above : null;

    public override string ToString() => $"{Least} to {Most}";
}
