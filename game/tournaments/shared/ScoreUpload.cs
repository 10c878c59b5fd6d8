namespace Wemble.Tournaments;

/// <summary>A player's place as the server tells it.</summary>
/// <param name="Rank">0: it did not say.</param>
readonly record struct Standing(int Score, int Rank);

/// <summary>
/// Brings what was won to a server, which adds it up. One request at a time, for the whole run. What a request carries is saved before it
/// leaves; where no reply came, the server's score tells whether it arrived, so nothing counts twice.
/// </summary>
abstract class ScoreUpload(Run run, string carriedKey)
{
    const int MostAtOnce = 100_000;

    Task<bool>? sending;
    int contest;

    /// <summary>Won and not yet confirmed.</summary>
    public abstract int Pending { get; protected set; }

    /// <summary>The server's last word.</summary>
    public abstract int Confirmed { get; }

    /// <summary>False: another server's race keeps only the best or the last of the scores.</summary>
    protected virtual bool AddsUp => true;

    /// <summary>Of the pending amount, under way or lost on the way.</summary>
    int Carried { get => Stored.Count(carriedKey); set => Stored.SetCount(carriedKey, value); }

    /// <summary>So much has arrived just now.</summary>
    public event Action<int> Arrived = _ => { };

    public void Add(int score) => Pending += score;

    /// <summary>Another computer may send the same: before the next request the server is asked whether it has arrived.</summary>
    public void MayBeSentElsewhere() => Carried = Pending;

    /// <summary>The contest is over: replies that still come count for nothing.</summary>
    public void Forget()
    {
        contest++;
        (Pending, Carried, sending) = (0, 0, null);
    }

    /// <param name="asksAnyway">Also with nothing to send: for the rank.</param>
    /// <returns>Whether the server has it all.</returns>
    public Task<bool> Send(bool asksAnyway = false) => sending is { IsCompleted: false } ? sending : sending = SendAll(asksAnyway);

    /// <returns>Null: no reply, or a refusal.</returns>
    protected abstract Task<Standing?> Read();
    protected abstract Task<Standing?> Write(int score);
    protected abstract void Keep(Standing standing);

    async Task<bool> SendAll(bool asksAnyway)
    {
        int begunIn = contest;
        if (Carried > 0 || (asksAnyway && Pending == 0))
        {
            if (await Read() is not { } found || contest != begunIn) return false;
            CrossOff(Math.Clamp(found.Score - Confirmed, 0, Carried), found);
        }
        // Once more for what a server had forgotten. One that forgets that too would be told without end.
        for (int losses = 0; Pending > 0 && losses < 2;)
        {
            int carried = Carried = Math.Min(Pending, MostAtOnce);
            if (!await run.Get<Prefs>().TryFlush()) return false;
            if (contest != begunIn || await Write(carried) is not { } standing || contest != begunIn) return false;
            if (CrossOff(carried, standing)) losses++;
        }
        return Pending == 0;
    }

    /// <returns>Whether the server has lost some of what it had.</returns>
    bool CrossOff(int arrived, Standing standing)
    {
        // A server that was restored from a backup has forgotten what came since: it is sent again.
        int forgotten = AddsUp ? Math.Max(0, Confirmed + arrived - standing.Score) : 0;
        (Pending, Carried) = (Pending - arrived + forgotten, 0);
        Keep(standing);
        if (arrived > 0) Arrived(arrived);
        return forgotten > 0;
    }
}
