namespace Wemble.Host;

/// <summary>
/// What the game remembers of the player: this plain store, and beside it an encrypted and a protected one.
/// One flush saves all three in one transaction, at the end of the frame: whatever changes within one frame is on disk together
/// or not at all.
/// </summary>
public sealed class Prefs : ValueStore, IDisposable
{
    readonly Run? run;
    readonly SaveFile? file;
    TaskCompletionSource<bool>? asked;
    bool isCutOff;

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

    /// <summary>Saves at the end of this frame and doesn't wait.</summary>
    public void Save()
    {
        if (file != null && asked == null && !isCutOff) run!.Watch(Ask(), "saving");
    }

    /// <summary>Saves at the end of this frame. Await it where the player must not lose a value again: a purchase.</summary>
    public Task Flush() => file == null || isCutOff ? Task.CompletedTask : run!.Outside(Ask());

    /// <summary>Saves before it returns: for pause and quit.</summary>
    public void FlushNow()
    {
        if (isCutOff) return;
        try { file?.WriteNow(TakeChanges()); }
        catch (Exception e) { run!.Report(e, "saving"); }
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
        var answer = asked!;
        asked = null;
        try
        {
            await file!.Write(TakeChanges());
            answer.SetResult(true);
        }
        catch (Exception e) { answer.SetException(e); }
    }

    /// <summary>As if the process were killed here: what was not saved yet is lost, whatever the end of the run still changes. For simulated games.</summary>
    public void CutOff()
    {
        isCutOff = true;
        file?.Dispose();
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
        file?.Dispose();
    }
}
