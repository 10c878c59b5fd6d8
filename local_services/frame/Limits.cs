using System.Collections.Concurrent;

namespace Wemble.LocalServices;

/// <summary>Counts how often something was done lately, and what is under way, in memory.</summary>
sealed class Limits(World world)
{
    const int Crowded = 10_000;

    readonly Dictionary<string, (int Count, DateTimeOffset Until)> counted = [];
    readonly ConcurrentDictionary<string, int> running = [];

    /// <returns>The count with this time; it begins anew <paramref name="span"/> after its first.</returns>
    public int Count(string what, TimeSpan span)
    {
        lock (counted)
        {
            var now = world.Now;
            if (counted.Count > Crowded)
                foreach (var (old, _) in counted.Where(entry => entry.Value.Until <= now).ToList()) counted.Remove(old);
            var (count, until) = counted.TryGetValue(what, out var known) && known.Until > now && known.Until <= now + span ? known : (0, now + span);
            counted[what] = (count + 1, until);
            return count + 1;
        }
    }

    public void Forget(string what)
    {
        lock (counted) counted.Remove(what);
    }

    /// <summary>One time less.</summary>
    public void TakeBack(string what)
    {
        lock (counted)
            if (!counted.TryGetValue(what, out var known) || known.Count <= 1) counted.Remove(what);
            else counted[what] = known with { Count = known.Count - 1 };
    }

    /// <summary>For work that keeps a processor busy: one caller must not take them all, while everybody else waits.</summary>
    public T AFewAtOnce<T>(Request request, string what, int atMost, Func<T> work)
    {
        string whose = $"{what} {request.Address}";
        try { return running.AddOrUpdate(whose, 1, (_, count) => count + 1) <= atMost ? work() : throw new Refusal(429, "Server/TooMany"); }
        finally
        {
            if (running.AddOrUpdate(whose, 0, (_, count) => count - 1) == 0) running.TryRemove(new(whose, 0));
        }
    }

    /// <summary>Refuses a caller from another machine who has done it too often.</summary>
    public void Allow(Request request, string what, int atMost, TimeSpan span)
    {
        if (!request.IsFromThisMachine && Count($"{what} {request.Address}", span) > atMost) throw new Refusal(429, "Server/TooMany");
    }

    /// <summary>A whole school may stand behind one address, and each newcomer makes two or three accounts.</summary>
    public void AllowNewAccount(Request request) => Allow(request, "account", 1000, TimeSpan.FromHours(1));
}
