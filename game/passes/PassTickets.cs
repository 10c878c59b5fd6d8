using System.Text.Json.Serialization;

namespace Wemble.Passes;

/// <summary>
/// Remembers the tickets that the player has paid for. A ticket opens the premium track of one pass, and each of its gifts can be taken
/// once. If a wrong clock starts a second pass meanwhile, the same ticket opens both, but a gift taken in one of them is gone in the other.
/// </summary>
/// <param name="key">SAVE: the latest tickets are stored under this key.</param>
/// <param name="spareKey">SAVE: <see cref="SpareCount"/> is stored under this key.</param>
sealed class PassTickets(string key, string spareKey)
{
    const int MaxStoredTickets = 20;

    /// <param name="OpenedPasses">The start times of the passes that this ticket has opened.</param>
    /// <param name="Gifts">The steps whose premium gifts the player has taken.</param>
    /// <param name="UsedSince">When the ticket was used up. Far in the future if it isn't.</param>
    // SAVE: stored data contains the names "Passes", "Gifts" and "UsedSince".
    sealed record Ticket(
        [property: JsonPropertyName("Passes")] HashSet<DateTimeOffset> OpenedPasses, HashSet<int> Gifts, DateTimeOffset UsedSince)
    {
        /// <summary>
        /// Whether the ticket wasn't used yet, or only while the clock was ahead. In that case the time of its use, or the start of each of
        /// its passes, lies in the future.
        /// </summary>
        [JsonIgnore] public bool IsUnused => Stored.IsInFuture(UsedSince) || OpenedPasses.All(Stored.IsInFuture);
    }

    /// <summary>How many spare tickets the player has: paid when no pass could use them. Each opens one of the next passes.</summary>
    public int SpareCount { get => Stored.Count(spareKey); set => Stored.Set(spareKey, value); }

    public int UnusedCount => SpareCount + Read().Count(ticket => ticket.IsUnused);

    /// <summary>
    /// Saves that a ticket has opened this pass, and which premium gifts the player has taken in it. Called before a change of the clock
    /// can replace the pass, so that the ticket isn't lost with it.
    /// </summary>
    public void Remember(DateTimeOffset passStart, IEnumerable<int> takenGifts)
    {
        var tickets = Read();
        var savedTicket = tickets.Find(ticket => ticket.OpenedPasses.Contains(passStart));
        if (savedTicket != null) savedTicket.Gifts.UnionWith(takenGifts);
        else tickets.Add(new(OpenedPasses: [passStart], Gifts: [.. takenGifts], UsedSince: DateTimeOffset.MaxValue));
        Write(tickets);
    }

    /// <summary>Finds a paid ticket for this pass, and assigns it to the pass.</summary>
    /// <param name="isTrackOpen">Whether the premium track of this pass is open already. It then needs no spare ticket.</param>
    /// <param name="takenGifts">The premium gifts that the player has already taken with the ticket.</param>
    /// <returns>False if there is no ticket.</returns>
    public bool TryToAssignTicket(DateTimeOffset passStart, bool isTrackOpen, out IEnumerable<int> takenGifts)
    {
        var ticket = FindTicketOf(passStart) ?? AssignUnusedTicket(passStart);
        takenGifts = ticket?.Gifts ?? [];
        if (ticket != null) return true;
        bool needsSpareTicket = !isTrackOpen;
        return needsSpareTicket && TryToUseSpareTicket();
    }

    bool TryToUseSpareTicket()
    {
        if (SpareCount == 0) return false;
        SpareCount--;  // Remember() stores later which pass it has opened
        return true;
    }

    /// <summary>Finds the ticket that has already opened this pass.</summary>
    Ticket? FindTicketOf(DateTimeOffset passStart) => Read().Find(ticket => ticket.OpenedPasses.Contains(passStart));

    /// <summary>Opens this pass with a ticket that the player has paid for and not used yet.</summary>
    Ticket? AssignUnusedTicket(DateTimeOffset passStart)
    {
        var tickets = Read();
        var unusedTicket = tickets.Find(ticket => ticket.IsUnused);
        if (unusedTicket == null) return null;
        unusedTicket.OpenedPasses.Add(passStart);
        Write(tickets);
        return unusedTicket;
    }

    /// <summary>Whether the player has already taken this step's premium gift with the pass's ticket, in this pass or another.</summary>
    public bool IsGiftTaken(DateTimeOffset passStart, int step) =>
        Read().Exists(ticket => ticket.OpenedPasses.Contains(passStart) && ticket.Gifts.Contains(step));

    /// <summary>Called once the player can use what this pass's ticket has opened. The ticket can't open a later pass any more.</summary>
    public void MarkAsUsed(DateTimeOffset passStart)
    {
        var tickets = Read();
        int index = tickets.FindIndex(ticket => ticket.OpenedPasses.Contains(passStart) && ticket.IsUnused);
        if (index < 0) return;
        tickets[index] = tickets[index] with { UsedSince = Run.Current.Clock.Utc };
        Write(tickets);
    }

    /// <summary>Reads the stored tickets, and leaves out damaged ones.</summary>
    List<Ticket> Read()
    {
        var stored = Stored.Json<List<Ticket?>>(key) ?? [];
        return [.. stored.OfType<Ticket>().Where(ticket => ticket is { OpenedPasses: not null, Gifts: not null })];
    }

    void Write(List<Ticket> tickets) => Stored.SetJson(key, tickets.TakeLast(MaxStoredTickets).ToList());
}
