namespace Wemble.Passes;

/// <summary>
/// The tickets that the player has paid for. Each opens the golden track of one pass, and brings each gift of it once. If a wrong clock has begun
/// another pass meanwhile, the same ticket opens both, and a gift that was taken in one of them can't be taken in the other.
/// </summary>
/// <param name="key">SAVE: it holds the latest of them.</param>
/// <param name="aheadKey">SAVE: it counts those that were paid for when no pass could take them.</param>
sealed class PassTickets(string key, string aheadKey)
{
    const int Remembered = 20;

    /// <summary>SAVE: the names. Passes are known by their beginnings, gifts by their steps.</summary>
    sealed record Ticket(HashSet<DateTimeOffset> Passes, HashSet<int> Gifts, DateTimeOffset UsedSince)
    {
        /// <summary>Not used yet, or only while the clock was wrong: its use, or all its passes, lie in the future.</summary>
        [System.Text.Json.Serialization.JsonIgnore] public bool IsUnused => Stored.IsInFuture(UsedSince) || Passes.All(Stored.IsInFuture);
    }

    /// <summary>Each opens a coming pass.</summary>
    public int Ahead { get => Stored.Count(aheadKey); set => Stored.Set(aheadKey, value); }

    public int Unused => Ahead + Read().Count(ticket => ticket.IsUnused);

    /// <summary>Before the clock takes a pass away whose track is open.</summary>
    /// <param name="gifts">Those that it has brought.</param>
    public void Note(DateTimeOffset pass, IEnumerable<int> gifts)
    {
        var all = Read();
        if (all.Find(ticket => ticket.Passes.Contains(pass)) is { } known) known.Gifts.UnionWith(gifts);
        else all.Add(new([pass], [.. gifts], DateTimeOffset.MaxValue));
        Write(all);
    }

    /// <summary>Uses a paid ticket for the pass, if there is one.</summary>
    /// <param name="isOpen">The golden track of this pass is open already.</param>
    /// <returns>The gifts that the ticket has brought so far; null if there is no ticket.</returns>
    public IEnumerable<int>? Take(DateTimeOffset pass, bool isOpen)
    {
        if (Find(pass) is { } gifts) return gifts;
        if (isOpen || Ahead == 0) return null;
        Ahead--;
        return [];
    }

    IEnumerable<int>? Find(DateTimeOffset pass)
    {
        var all = Read();
        var found = all.Find(ticket => ticket.Passes.Contains(pass)) ?? all.Find(ticket => ticket.IsUnused);
        if (found == null) return null;
        if (found.Passes.Add(pass)) Write(all);
        return found.Gifts;
    }

    /// <summary>The ticket for this pass has brought the gift already, in another one.</summary>
    public bool HasBrought(DateTimeOffset pass, int gift) => Read().Exists(ticket => ticket.Passes.Contains(pass) && ticket.Gifts.Contains(gift));

    /// <summary>The player has had this pass: its ticket opens no later one.</summary>
    public void Use(DateTimeOffset pass)
    {
        var all = Read();
        int at = all.FindIndex(ticket => ticket.Passes.Contains(pass) && ticket.IsUnused);
        if (at < 0) return;
        all[at] = all[at] with { UsedSince = Run.Current.Clock.Utc };
        Write(all);
    }

    /// <summary>A damaged one takes no other with it.</summary>
    List<Ticket> Read() => [.. (Stored.Json<List<Ticket?>>(key) ?? []).OfType<Ticket>().Where(ticket => ticket is { Passes: not null, Gifts: not null })];

    void Write(List<Ticket> all) => Stored.SetJson(key, all.TakeLast(Remembered).ToList());
}
