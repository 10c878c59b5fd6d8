namespace Wemble.LocalServices;

/// <summary>A timed event: a function from a moment to the occurrence that runs then, or else the next, or null. Never a stored row.</summary>
sealed record CalendarEvent(string Name, Func<World, DateTimeOffset, Occurrence?> At)
{
    /// <summary>Null: the news of the week don't name it.</summary>
    public NewsEntry? News { get; init; }

    /// <summary>Who is told of it; null: everybody.</summary>
    public Func<World, Player, bool>? IsFor { get; init; }

    public bool Runs(World world)
    {
        bool runs = false;
        Features.Try(world, Name, () => runs = At(world, world.Now)?.Runs(world.Now) == true);
        return runs;
    }
}

/// <param name="Title">The term of its name.</param>
/// <param name="FromLevel">Players below it don't meet the event.</param>
sealed record NewsEntry(string Title, Func<World, int> FromLevel)
{
    /// <summary>Only these games have it; null: all.</summary>
    public string? Language { get; init; }
}

/// <summary>Ids rise and never repeat.</summary>
sealed record Occurrence(int Id, DateTimeOffset Start, DateTimeOffset End)
{
    /// <summary>The feature's configurations by key, each a JSON text.</summary>
    public Dictionary<string, string> Payload { get; init; } = [];

    /// <summary>Null: announced at its start, and open to join until its end.</summary>
    public DateTimeOffset? Announced { get; init; }
    public DateTimeOffset? JoinEnd { get; init; }

    /// <summary>Games are told "Active" from its announcement on, and count down to its start themselves.</summary>
    public bool IsListedOnceAnnounced { get; init; }

    /// <summary>The end that games are told, where its results are kept for longer than it runs.</summary>
    public DateTimeOffset? KeptUntil { get; init; }

    /// <summary>How long one player has from joining; null: all of it.</summary>
    public int? PlaySeconds { get; init; }

    public bool Runs(DateTimeOffset moment) => Start <= moment && moment < End;
}
