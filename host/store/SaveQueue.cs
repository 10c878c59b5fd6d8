namespace Wemble.Host;

/// <summary>
/// Reads and writes the <see cref="SaveFolder"/> on a background thread, one task after the other. Each write is one transaction, so a game
/// that is killed leaves the result of the last complete write. If a write fails, its changes are written with the next one.
/// </summary>
sealed class SaveQueue
{
    static readonly TimeSpan openingTimeout = TimeSpan.FromSeconds(10), openingRetryDelay = TimeSpan.FromSeconds(.1);

    readonly SaveFolder folder;

    /// <summary>The values of each <see cref="Shelf"/>, as they are when the game starts.</summary>
    readonly Task<Dictionary<string, object>[]> opening;

    int requestedCopies;

    /// <summary>Guards the fields below, which several threads use.</summary>
    readonly object gate = new();

    Dictionary<(Shelf, string), Change> pendingChanges = [];
    Task lastWrite = Task.CompletedTask;

    /// <summary>Whether a write is waiting for its turn. It will write all changes that are pending then.</summary>
    bool isWriteWaiting;

    /// <summary>The end of the queue: the next work begins after this one.</summary>
    Task lastWork;

    public SaveQueue(string folderPath, Run run)
    {
        var now = run.Clock.Utc;
        folder = new(folderPath, line => run.Post(() => run.Note(line)));
        opening = Task.Run(() => Open(now, run.Setup.IsGameAlreadyRunning));
        lastWork = opening;
        MakeCopy(now);  // is only made if the save could be opened
    }

    /// <summary>
    /// Opens the save. Tries again for some seconds if another program is using the file, such as a virus scanner. If another running game
    /// is using it, this fails at once.
    /// </summary>
    async Task<Dictionary<string, object>[]> Open(DateTimeOffset now, Func<bool>? isGameAlreadyRunning)
    {
        long start = TimeProvider.System.GetTimestamp();
        while (true)
        {
            try { return folder.Open(now); }
            catch (NoSaveException e) when (ShouldRetry(e)) { }
            await Task.Delay(openingRetryDelay, TimeProvider.System);
        }

        bool ShouldRetry(NoSaveException e)
        {
            if (!MayBeTemporary(e.Obstacle)) return false;
            if (TimeProvider.System.GetElapsedTime(start) >= openingTimeout) return false;
            if (isGameAlreadyRunning == null) return false;  // it is null in simulated runs, which don't wait
            return !isGameAlreadyRunning();
        }
    }

    /// <summary>
    /// Whether the obstacle may be another program that has opened the save. On Windows that can look like missing rights.
    /// </summary>
    static bool MayBeTemporary(SaveObstacle obstacle) =>
        obstacle == SaveObstacle.Taken || (OperatingSystem.IsWindows() && obstacle != SaveObstacle.FullDisk);

    /// <summary>Returns the values of one store. Waits until the save is open.</summary>
    public Dictionary<string, object> Load(Shelf shelf) => opening.GetAwaiter().GetResult()[(int)shelf];

    /// <summary>Writes the changes on the background thread.</summary>
    /// <returns>Ends when all changes up to now are written.</returns>
    public Task Write(List<Change> changes)
    {
        lock (gate)
        {
            foreach (var change in changes) pendingChanges[(change.Shelf, change.Name)] = change;
            bool needsNewWrite = pendingChanges.Count > 0 && !isWriteWaiting;  // a waiting write will write these changes too
            if (needsNewWrite)
            {
                lastWrite = RunAfterOtherWork(WritePendingChanges);
                isWriteWaiting = true;
            }
            return lastWrite;
        }
    }

    public void WriteNow(List<Change> changes) => Write(changes).GetAwaiter().GetResult();

    void WritePendingChanges()
    {
        Dictionary<(Shelf, string), Change> changes;
        lock (gate)
        {
            changes = pendingChanges;
            pendingChanges = [];
            isWriteWaiting = false;
        }
        try { folder.Write(changes.Values); }
        catch
        {
            // Keep the changes for the next write, unless a value has changed again meanwhile.
            lock (gate)
            {
                foreach (var (place, change) in changes) pendingChanges.TryAdd(place, change);
            }
            throw;
        }
    }

    /// <summary>Renews the backup copy on the background thread. If several copies are waiting, only the last one is made.</summary>
    public void MakeCopy(DateTimeOffset now)
    {
        int number = Interlocked.Increment(ref requestedCopies);
        RunAfterOtherWork(() =>
        {
            bool isLatest = number == Volatile.Read(ref requestedCopies);
            if (isLatest) folder.MakeCopy(now);
        });
    }

    public void EraseCopy() => RunAfterOtherWork(folder.EraseCopy);

    /// <summary>Runs the work on a background thread, after all earlier work. It fails if the save couldn't be opened.</summary>
    Task RunAfterOtherWork(Action work)
    {
        lock (gate)
        {
            lastWork = lastWork.ContinueWith(_ =>
            {
                opening.GetAwaiter().GetResult();  // throws if the save couldn't be opened
                work();
            }, TaskScheduler.Default);
            return lastWork;
        }
    }

    public void Close() => lastWork.ContinueWith(_ => folder.Close(), TaskScheduler.Default).GetAwaiter().GetResult();
}
