using System.Security.Cryptography;

namespace Wemble.Host;

/// <summary>
/// The stored values of the game: this store, and two others for values that need protection. All changes of one frame are saved together
/// at its end, in one transaction, so that the save never contains only some of them.
/// </summary>
public sealed class Prefs : ValueStore, IDisposable
{
    const double RetrySeconds = 5;

    readonly Run? run;
    readonly SaveQueue? saveQueue;

    /// <summary>The save that is due at the end of this frame. Null if none was requested.</summary>
    TaskCompletionSource<bool>? requestedSave;

    bool isClosed, isRetryPlanned, isCopyRequested;

    /// <summary>
    /// Opens the stores in the run's data folder, on another thread. The first read of a value waits until they are open.
    /// </summary>
    public Prefs(Run run) : this(run, run.Setup.Data is { } folder ? new SaveQueue(folder, run) : null)
    {
    }

    /// <summary>Makes empty stores without a file, for tests.</summary>
    public Prefs() : this(null, null)
    {
    }

    Prefs(Run? run, SaveQueue? saveQueue) : base(Shelf.Plain, saveQueue)
    {
        this.run = run;
        this.saveQueue = saveQueue;
        Encrypted = new(Shelf.Encrypted, saveQueue);
        Protected = new(Shelf.Protected, saveQueue);
    }

    /// <summary>
    /// For the player's stock, and for progress in events. It is encrypted, so that players can't change it with an editor.
    /// </summary>
    public ValueStore Encrypted { get; }

    /// <summary>For passwords and tokens of the player's account. It is encrypted, too.</summary>
    public ValueStore Protected { get; }

    /// <summary>
    /// Whether the last attempt to save has failed, probably because the disk is full. The game tries again every few seconds. Until it
    /// succeeds, the player must not buy anything.
    /// </summary>
    public bool IsFailing { get; private set; }

    /// <summary>Set if the save was damaged at a start of the game and the player hasn't been told yet. Otherwise null.</summary>
    public SaveDamage? Damage
    {
        get
        {
            string? text = TextOrNull(SaveDamage.Name);
            return text == null ? null : StoredJson.Read<SaveDamage>(text);
        }
    }

    /// <summary>Called when the player has been told about the <see cref="Damage"/>.</summary>
    public void ForgetDamage()
    {
        Delete(SaveDamage.Name);
        Save();
    }

    /// <summary>
    /// PERF: loads the libraries for encryption and for the database at the same time, which takes a tenth of a second. Called on another
    /// thread, before the first save is opened.
    /// </summary>
    public static void WarmUp()
    {
        Task.Run(() => SHA256.HashData([]));
        new ValueFile(":memory:").Dispose();
    }

    /// <exception cref="NoSaveException">The save can't be opened.</exception>
    public void WaitUntilOpen() => saveQueue?.Load(Shelf.Plain);

    /// <summary>
    /// Deletes the backup copy. Called when the player signs out or deletes their account, because the copy would bring the old values back
    /// if the save were damaged.
    /// </summary>
    public void EraseCopy() => saveQueue?.EraseCopy();

    /// <summary>Saves all changes at the end of this frame. It doesn't wait for that.</summary>
    public void Save()
    {
        if (saveQueue != null && !isClosed) RequestSave();
    }

    /// <summary>
    /// Saves all changes like <see cref="Save"/>, and then renews the backup copy. For values that must not be lost if the save is damaged,
    /// such as purchases.
    /// </summary>
    public void SaveWithCopy()
    {
        isCopyRequested = true;
        Save();
    }

    /// <summary>
    /// Saves all changes at the end of this frame. Await it before a step that relies on the saved values, such as a purchase. After
    /// <see cref="CloseWithoutSaving"/> the task never ends, so that the step isn't taken.
    /// </summary>
    public Task Flush()
    {
        if (saveQueue == null) return Task.CompletedTask;
        if (isClosed) return new TaskCompletionSource().Task;  // never ends
        return run!.ExternalWork(RequestSave());
    }

    /// <summary>Like <see cref="Flush"/>, but returns false instead of throwing if the save fails.</summary>
    public async Task<bool> TryFlush()
    {
        try { await Flush(); }
        catch (Exception) { return false; }  // it is in the log already, and the game will try to save again
        return true;
    }

    /// <summary>Saves all changes before it returns. For the moment when the game is paused or closed.</summary>
    public void FlushNow()
    {
        if (isClosed) return;
        try { saveQueue?.WriteNow(TakeChanges()); }
        catch (Exception e) { OnSaveFailed(e); }
    }

    /// <summary>All calls in one frame share one save.</summary>
    Task<bool> RequestSave()
    {
        if (requestedSave != null) return requestedSave.Task;
        requestedSave = new();
        run!.Post(SaveAsRequested);
        return requestedSave.Task;
    }

    async void SaveAsRequested()
    {
        if (isClosed) return;  // nothing can be saved any more
        var save = requestedSave!;
        bool makesCopy = isCopyRequested;
        requestedSave = null;
        isCopyRequested = false;
        try
        {
            var written = saveQueue!.Write(TakeChanges());
            if (makesCopy) saveQueue.MakeCopy(run!.Clock.Utc);  // made after the write, so the copy contains these changes
            // A simulated run waits for the disk here, so that the same seed always gives the same game.
            if (!run!.Setup.RealTime) written.GetAwaiter().GetResult();
            await written;
            IsFailing = false;
            save.SetResult(true);
        }
        catch (Exception e)
        {
            // The queue keeps the changes that it couldn't write, and the next save writes them. The next save also makes the copy.
            isCopyRequested |= makesCopy;
            OnSaveFailed(e);
            save.SetException(e);
        }
    }

    void OnSaveFailed(Exception cause)
    {
        if (!IsFailing) run!.Note($"The game can't be saved: {cause.Message}");
        IsFailing = true;
        if (!isRetryPlanned) run!.Watch(Retry(), "saving again");
    }

    async Task Retry()
    {
        isRetryPlanned = true;
        await Task.Delay(TimeSpan.FromSeconds(RetrySeconds), run!.Clock);
        isRetryPlanned = false;
        Save();
    }

    /// <summary>The changes in all three stores since the last call.</summary>
    List<Change> TakeChanges()
    {
        var changes = new List<Change>();
        TakeChanges(changes);
        Encrypted.TakeChanges(changes);
        Protected.TakeChanges(changes);
        return changes;
    }

    /// <summary>
    /// Closes the file without saving. From now on nothing is saved, whatever this run still changes. Used when a new run replaces this
    /// one, and by tests that simulate a killed game.
    /// </summary>
    public void CloseWithoutSaving()
    {
        isClosed = true;
        saveQueue?.Close();
    }

    public void Dispose()
    {
        if (isClosed) return;
        FlushNow();
        saveQueue?.MakeCopy(run!.Clock.Utc);
        saveQueue?.Close();
    }
}
