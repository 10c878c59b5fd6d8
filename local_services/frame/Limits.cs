using System.Collections.Concurrent;

namespace Wemble.LocalServices;

/// <summary>
/// Limits how many requests of a kind a caller may send, and how many of them may run at the same time. The counts are only kept in memory.
/// Each count has a key, which the calling code chooses.
/// </summary>
sealed class Limits(World world)
{
    const int MaxEntriesBeforeCleanUp = 10_000;

    readonly Dictionary<string, (int Count, DateTimeOffset Until)> counts = [];
    readonly ConcurrentDictionary<string, int> runningCounts = [];

    /// <summary>Counts how often something happens, for example wrong passwords for one name.</summary>
    /// <returns>How often this key was counted, including now. The count starts again when <paramref name="span"/> has passed since the
    /// first time.</returns>
    public int Count(string key, TimeSpan span)
    {
        lock (counts)
        {
            var now = world.Now;
            if (counts.Count > MaxEntriesBeforeCleanUp)
            {
                foreach (var (expired, _) in counts.Where(entry => entry.Value.Until <= now).ToList()) counts.Remove(expired);
            }

            // If the clock was set back, the stored end lies too far ahead. Then the count starts again too.
            bool isCounting = counts.TryGetValue(key, out var known) && known.Until > now && known.Until <= now + span;
            var (count, until) = isCounting ? known : (0, now + span);
            counts[key] = (count + 1, until);
            return count + 1;
        }
    }

    public void Reset(string key)
    {
        lock (counts) counts.Remove(key);
    }

    /// <summary>Lowers the count by one.</summary>
    public void TakeBack(string key)
    {
        lock (counts)
        {
            if (!counts.TryGetValue(key, out var known) || known.Count <= 1) counts.Remove(key);
            else counts[key] = known with { Count = known.Count - 1 };
        }
    }

    /// <summary>
    /// Does work that keeps a processor busy. If the caller already has <paramref name="max"/> such requests running, the request is
    /// refused. Otherwise one caller could use all processors while everybody else waits.
    /// </summary>
    public T RunWithLimit<T>(Request request, string key, int max, Func<T> work)
    {
        string callersKey = $"{key} {request.Address}";
        try
        {
            int running = runningCounts.AddOrUpdate(callersKey, 1, (_, count) => count + 1);
            return running <= max ? work() : throw new Refusal(429, "Server/TooMany");
        }
        finally
        {
            runningCounts.AddOrUpdate(callersKey, 0, (_, count) => count - 1);
            var unusedCount = KeyValuePair.Create(callersKey, 0);
            runningCounts.TryRemove(unusedCount);  // removes the caller's count if it has become 0
        }
    }

    /// <summary>
    /// Counts the request, and refuses it if the caller has sent more than <paramref name="max"/>. Callers on this machine have no limit.
    /// </summary>
    public void RefuseIfTooMany(Request request, string key, int max, TimeSpan span)
    {
        if (request.IsFromThisMachine) return;
        if (Count($"{key} {request.Address}", span) > max) throw new Refusal(429, "Server/TooMany");
    }

    /// <summary>
    /// The limit is high because all players of a school may have the same address, and each needs two or three accounts.
    /// </summary>
    public void RefuseTooManyNewAccounts(Request request) => RefuseIfTooMany(request, "account", 1000, TimeSpan.FromHours(1));
}
