namespace Wemble.LocalServices;

/// <summary>A team as it is stored. Its members are in another table, see <see cref="Teams.Members"/>.</summary>
/// <param name="Term">The name of a residents' team in Teams.json, such as "Tea". Null for a team that a player has founded.</param>
sealed record Team(long Id, string? Term, string Name, string Description, string Badge, int MinLevel, bool IsPrivate,
    long Leader, long Founder)
{
    public bool IsFoundedByPlayer => Term == null;

    /// <summary>
    /// A number with six digits, by which players can find the team. The multiplication mixes the numbers. Each of the first 900,000 teams
    /// gets a different one.
    /// </summary>
    public string Code => $"{100_000 + Id * 386_117 % 900_000}";
}

/// <summary>What a player has entered to found or edit a team. The name can't be edited, so it is null then.</summary>
sealed record TeamSettings(string avatar, int min_level_to_join, bool is_private, string? name = null, string? description = null);
