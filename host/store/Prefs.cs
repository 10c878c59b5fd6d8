using System.Security.Cryptography;

namespace Wemble.Host;

/// <summary>
/// What the game remembers of the player: this plain store, and beside it an encrypted and a protected one.
/// One flush saves all three in one transaction, at the end of the frame: whatever changes within one frame is on disk together
/// or not at all.
/// </summary>
public sealed class Prefs : ValueStore, IDisposable
{
    const double RetrySeconds = 5;

    readonly Run? run;
    readonly SaveFile? file;
    TaskCompletionSource<bool>? asked;
    bool isCutOff, waitsToRetry, wantsCopy;

    /// <summary>The stores of a run, in its data folder. They open on another thread while the caller goes on.</summary>
    public Prefs(Run run) : this(run, run.Setup.Data is { } folder ? new SaveFile(folder, run) : null)
    {
    }

    /// <summary>Without a file: for tests.</summary>
    public Prefs() : this(null, null)
    {
    }

    Prefs(Run? run, SaveFile? file) : base(Shelf.Plain, file)
    {
        this.run = run;
        this.file = file;
        Encrypted = new(Shelf.Encrypted, file);
        Protected = new(Shelf.Protected, file);
    }

    /// <summary>The player's stock: not to be read or changed with an editor.</summary>
    public ValueStore Encrypted { get; }

    /// <summary>Secrets of the player's account.</summary>
    public ValueStore Protected { get; }

    /// <summary>The last try to save failed, most likely on a full disk. It is tried again and again; no purchase may begin meanwhile.</summary>
    public bool IsFailing { get; private set; }

    /// <summary>Null unless the save was damaged at a start, and the player is still to be told.</summary>
    public SaveDamage? Damage => TextOrNull(SaveDamage.Name) is { } text ? StoredJson.Read<SaveDamage>(text) : null;

    public void DamageWasTold()
    {
        Delete(SaveDamage.Name);
        Save();
    }

    /// <summary>PERF: loads what the first opening in a process needs: a tenth of a second. On another thread nobody waits for it.</summary>
    public static void WarmUp()
    {
        Task.Run(() => SHA256.HashData([]));
        new ValueFile(":memory:").Dispose();
    }

    /// <summary>Waits until the stores are open.</summary>
    /// <exception cref="NoSaveException">They can't be.</exception>
    public void Open() => file?.Load(Shelf.Plain);

    /// <summary>With a sign-out or a deletion: what the player wants gone must not come back after a damage.</summary>
    public void EraseCopy() => file?.EraseCopy();

    /// <summary>Saves at the end of this frame and doesn't wait.</summary>
    public void Save()
    {
        if (file != null && !isCutOff) Ask();
    }

    /// <summary>Saves, and renews the copy once that is on disk: for what a damaged save must not take with it. Nobody waits for the copy.</summary>
    public void SaveWithCopy()
    {
        wantsCopy = true;
        Save();
    }

    /// <summary>
    /// Saves at the end of this frame. Await it where the player must not lose a value again: a purchase. In a run that is cut off it never ends,
    /// so that nothing is sent or paid that counts on it.
    /// </summary>
    public Task Flush() => file == null ? Task.CompletedTask : isCutOff ? new TaskCompletionSource().Task : run!.ExternalWork(Ask());

    /// <summary>The same for a step that can be left out. False: it is not on disk, and nothing may be sent that counts on it.</summary>
    public async Task<bool> TryFlush()
    {
        try { await Flush(); }
        catch (Exception) { return false; }  // it has been noted, and is tried again
        return true;
    }

    /// <summary>Saves before it returns: for pause and quit.</summary>
    public void FlushNow()
    {
        if (isCutOff) return;
        try { file?.WriteNow(TakeChanges()); }
        catch (Exception e) { Failed(e); }
    }

    Task<bool> Ask()
    {
        if (asked != null) return asked.Task;
        asked = new();
        run!.Post(AnswerAsked);
        return asked.Task;
    }

    async void AnswerAsked()
    {
        if (isCutOff) return;
        var answer = asked!;
        bool copies = wantsCopy;
        (asked, wantsCopy) = (null, false);
        try
        {
            var written = file!.Write(TakeChanges());
            if (copies) file.KeepCopy(run!.Clock.Utc);
            await written;
            IsFailing = false;
            answer.SetResult(true);
        }
        catch (Exception e)
        {
            wantsCopy |= copies;
            Failed(e);
            answer.SetException(e);
        }
    }

    void Failed(Exception why)
    {
        if (!IsFailing) run!.Note($"The game can't be saved: {why.Message}");
        IsFailing = true;
        if (!waitsToRetry) run!.Watch(Retry(), "saving again");
    }

    async Task Retry()
    {
        waitsToRetry = true;
        await Task.Delay(TimeSpan.FromSeconds(RetrySeconds), run!.Clock);
        waitsToRetry = false;
        Save();
    }

    /// <summary>As if the process were killed here: what was not saved yet is lost, whatever the end of the run still changes. For simulated games.</summary>
    public void CutOff()
    {
        isCutOff = true;
        file?.Close();
    }

    List<Change> TakeChanges()
    {
        var changes = new List<Change>();
        TakeChanges(changes);
        Encrypted.TakeChanges(changes);
        Protected.TakeChanges(changes);
        return changes;
    }

    public void Dispose()
    {
        if (isCutOff) return;
        FlushNow();
        file?.KeepCopy(run!.Clock.Utc);
        file?.Close();
    }
}
