namespace Wemble.LocalServices;

/// <summary>An event that takes place at certain times.</summary>
/// <param name="At">Returns the period that is running at this moment, or else the next one. Null if there is none.</param>
sealed record CalendarEvent(string Name, Func<World, DateTimeOffset, EventPeriod?> At)
{
    /// <summary>How the weekly news announce the event. Null: they don't.</summary>
    public NewsEntry? News { get; init; }

    /// <summary>Which players take part. Null: all.</summary>
    public Func<World, Player, bool>? IsFor { get; init; }

    public bool Runs(World world)
    {
        bool runs = false;
        Features.Try(world, Name, () => runs = At(world, world.Now)?.Runs(world.Now) == true);
        return runs;
    }
}

/// <summary>What the weekly news say about an event.</summary>
/// <param name="Title">The key of the event's name in content/texts.</param>
/// <param name="FromLevel">The level from which players take part.</param>
sealed record NewsEntry(string Title, Func<World, int> FromLevel)
{
    /// <summary>Only games in this language have the event. Null: all.</summary>
    public string? Language { get; init; }
}

/// <summary>One period of an event: its dates, and what the game is told about it.</summary>
/// <param name="Id">Each period has a higher id than the one before.</param>
sealed record EventPeriod(int Id, DateTimeOffset Start, DateTimeOffset End)
{
    /// <summary>The configurations that the game gets for this period: a JSON text for each key.</summary>
    public Dictionary<string, string> Payload { get; init; } = [];

    /// <summary>When the event is announced. Null: at its start.</summary>
    public DateTimeOffset? Announced { get; init; }

    /// <summary>Until when players can join. Null: until its end.</summary>
    public DateTimeOffset? JoinEnd { get; init; }

    /// <summary>
    /// Whether games are told that the event is active as soon as it is announced. They then show the time until its start.
    /// </summary>
    public bool IsListedOnceAnnounced { get; init; }

    /// <summary>The end that games are told, if players can still see their results after the real end.</summary>
    public DateTimeOffset? KeptUntil { get; init; }

    /// <summary>How many seconds a player can take part after joining. Null: until the end.</summary>
    public int? PlaySeconds { get; init; }

    public bool Runs(DateTimeOffset moment) => Start <= moment && moment < End;
}
