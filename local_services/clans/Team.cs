namespace Wemble.LocalServices;

/// <param name="Term">Of a residents' team; null for one that a player founded.</param>
sealed record Team(long Id, string? Term, string Name, string Description, string Avatar, int MinLevel, bool IsPrivate,
    long Owner, long Founder)
{
    public bool IsFounded => Term == null;

    /// <summary>What players tell each other: six digits, and no two teams of the first 900,000 share them.</summary>
    public string Code => $"{100_000 + Id * 386_117 % 900_000}";
}

/// <summary>What a founder or leader asks for. An edit has no name.</summary>
sealed record TeamWish(string avatar, int min_level_to_join, bool is_private, string? name = null, string? description = null);
