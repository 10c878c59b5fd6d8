namespace Wemble.Passes;

/// <summary>
/// The tickets that were paid for. Each opens the golden track of one pass, and brings each of its gifts once. One that only a wrong clock has used
/// opens the pass of the right days too: what it has brought in one of the two is taken in the other.
/// </summary>
/// <param name="key">SAVE: it holds the latest of them.</param>
/// <param name="aheadKey">SAVE: it counts those that were paid for when no pass could take them.</param>
sealed class PassTickets(string key, string aheadKey)
{
    const int Remembered = 20;

    /// <summary>SAVE: the names. Passes are known by their beginnings, gifts by their steps.</summary>
    sealed record Ticket(HashSet<DateTimeOffset> Passes, HashSet<int> Gifts, DateTimeOffset UsedSince)
    {
        /// <summary>At most by a clock that was ahead.</summary>
        [System.Text.Json.Serialization.JsonIgnore] public bool IsUnused => Stored.IsInFuture(UsedSince);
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

    /// <param name="isOpen">Its golden track is open already.</param>
    /// <param name="isStillOn">A pass that gave way to this one, though its days are not over: a wrong clock has begun one of the two, and the ticket opens either.</param>
    /// <returns>The gifts that the ticket for this pass has brought; null: there is none.</returns>
    public IEnumerable<int>? Take(DateTimeOffset pass, bool isOpen, Func<DateTimeOffset, bool>? isStillOn = null)
    {
        if (Find(pass, isStillOn ?? (_ => false)) is { } gifts) return gifts;
        if (isOpen || Ahead == 0) return null;
        Ahead--;
        return [];
    }

    IEnumerable<int>? Find(DateTimeOffset pass, Func<DateTimeOffset, bool> isStillOn)
    {
        var all = Read();
        if ((all.Find(ticket => ticket.Passes.Contains(pass)) ?? all.Find(ticket => ticket.IsUnused || ticket.Passes.Any(isStillOn))) is not { } found) return null;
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
