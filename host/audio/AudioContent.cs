namespace Wemble.Host;

/// <summary>The packed sounds and tunes of a run: the table at once, what sounds only when someone listens.</summary>
sealed class AudioContent
{
    readonly Run run;
    readonly string? folder;
    readonly Dictionary<string, OpusTape?> tapes = [];
    ReadOnlyMemory<byte> samples;
    bool isLoading;

    public AudioContent(Run run)
    {
        this.run = run;
        folder = run.Setup.Content ?? FindBuilt();
        string path = Path.Combine(folder ?? "", "audio", "table");
        if (File.Exists(path)) Table = AudioTable.Read(File.ReadAllBytes(path));
        else run.Note("There are no packed sounds: the game plays on silently. Build the content.");
    }

    public AudioTable Table { get; } = new();

    /// <summary>False until the sounds are there; the first to ask has them loaded.</summary>
    public bool HasSamples
    {
        get
        {
            if (!isLoading)
            {
                isLoading = true;
                run.Watch(LoadSamples(), "loading the sounds");
            }
            return !samples.IsEmpty;
        }
    }

    /// <summary>Null until it is loaded.</summary>
    public OpusTape? Tune(string name)
    {
        if (tapes.TryGetValue(name, out var tape)) return tape;
        tapes[name] = null;
        run.Watch(LoadTune(name), $"loading the tune '{name}'");
        return null;
    }

    public Track TrackOf(string name, Recording recording, int silentFrames = 0)
    {
        var own = samples.Slice(recording.Offset, recording.Bytes);
        return recording.Form == RecordingForm.Packed
            ? new TapeTrack(name, new(own), isEffect: true, silentFrames: silentFrames)
            : new EffectTrack(name, own, recording.Form == RecordingForm.Stereo, silentFrames);
    }

    public async Task LoadSamples() => samples = await File.ReadAllBytesAsync(Path.Combine(folder!, "audio", "sounds"));

    public async Task LoadTune(string name)
    {
        string path = Path.Combine(folder!, "audio", "tunes", name);
        tapes[name] = await Task.Run(() => new OpusTape(File.ReadAllBytes(path)));
    }

    static string? FindBuilt()
    {
        for (var at = new DirectoryInfo(AppContext.BaseDirectory); at != null; at = at.Parent)
            if (Directory.Exists(Path.Combine(at.FullName, "content", ".built"))) return Path.Combine(at.FullName, "content", ".built");
        return null;
    }
}
