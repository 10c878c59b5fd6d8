namespace Wemble.Host;

/// <summary>
/// The player's values on disk. Each write is one transaction on a background thread: a process killed at any moment leaves
/// the last one whole. Changes of a write that failed go along with the next.
/// </summary>
sealed class SaveFile
{
    static readonly TimeSpan patience = TimeSpan.FromSeconds(10), pause = TimeSpan.FromSeconds(.1);

    readonly SaveFolder folder;
    readonly Task<Dictionary<string, object>[]> opening;
    readonly object gate = new();
    Dictionary<(Shelf, string), Change> waiting = [];
    Task? nextWrite;
    Task lastWrite = Task.CompletedTask, lastWork;
    int copiesAsked;

    public SaveFile(string path, Run run)
    {
        var now = run.Clock.Utc;
        folder = new(path, line => run.Post(() => run.Note(line)));
        lastWork = opening = Task.Run(() => Open(now, run.Setup.IsOpenElsewhere));
        KeepCopy(now);
    }

    /// <summary>A virus scanner or a backup may hold the save for some seconds, and a game that has just ended may still be closing it.</summary>
    async Task<Dictionary<string, object>[]> Open(DateTimeOffset now, Func<bool>? isOpenElsewhere)
    {
        for (long began = TimeProvider.System.GetTimestamp(); ; await Task.Delay(pause, TimeProvider.System))
            try { return folder.Open(now); }
            catch (NoSaveException e) when (MayPass(e.Obstacle) && TimeProvider.System.GetElapsedTime(began) < patience && isOpenElsewhere?.Invoke() == false) { }
    }

    /// <summary>On Windows a file that another program holds looks like one without rights.</summary>
    static bool MayPass(SaveObstacle obstacle) => obstacle == SaveObstacle.Taken || (OperatingSystem.IsWindows() && obstacle != SaveObstacle.FullDisk);

    /// <summary>What lies on a shelf; waits until the file is open.</summary>
    public Dictionary<string, object> Load(Shelf shelf) => opening.GetAwaiter().GetResult()[(int)shelf];

    /// <summary>Writes that come while another is under way become one.</summary>
    public Task Write(List<Change> changes)
    {
        lock (gate)
        {
            if (changes.Count + waiting.Count == 0) return lastWrite;
            foreach (var change in changes) waiting[(change.Shelf, change.Name)] = change;
            return nextWrite ??= lastWrite = Then(WriteWaiting);
        }
    }

    public void WriteNow(List<Change> changes) => Write(changes).GetAwaiter().GetResult();

    void WriteWaiting()
    {
        Dictionary<(Shelf, string), Change> batch;
        lock (gate)
        {
            batch = waiting;
            waiting = [];
            nextWrite = null;
        }
        try { folder.Write(batch.Values); }
        catch
        {
            lock (gate)
                foreach (var (place, change) in batch) waiting.TryAdd(place, change);
            throw;
        }
    }

    /// <summary>Those that are overtaken by a newer one while they wait are left out.</summary>
    public void KeepCopy(DateTimeOffset now)
    {
        int mine = Interlocked.Increment(ref copiesAsked);
        Then(() =>
        {
            if (mine == Volatile.Read(ref copiesAsked)) folder.KeepCopy(now);
        });
    }

    public void EraseCopy() => Then(folder.EraseCopy);

    /// <summary>One piece of work after the other. Where the file could not be opened, each fails and tells why.</summary>
    Task Then(Action work)
    {
        lock (gate)
            return lastWork = lastWork.ContinueWith(_ =>
            {
                opening.GetAwaiter().GetResult();
                work();
            }, TaskScheduler.Default);
    }

    public void Close() => lastWork.ContinueWith(_ => folder.Close(), TaskScheduler.Default).GetAwaiter().GetResult();
}
