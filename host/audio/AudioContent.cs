using Microsoft.Win32.SafeHandles;

namespace Wemble.Host;

/// <summary>
/// Reads the game's sounds and tunes. The table with their names and lengths is read at once. The sounds themselves are only read when
/// there is a sound device.
/// </summary>
sealed class AudioContent : IDisposable
{
    readonly Run run;
    readonly string folder;
    readonly Dictionary<string, OpusTape?> tunes = [];
    readonly Dictionary<Recording, byte[]> loadedSamples = [];
    SafeFileHandle? soundsFile;

    public AudioContent(Run run)
    {
        this.run = run;
        folder = Path.Combine(run.Get<Assets>().Folder, "audio");
        if (run.Get<Assets>().Load<byte[]>("audio/table") is { } table) Table = AudioTable.Read(table);
        else run.Note("The content has no sounds: the game plays on silently.");
    }

    public AudioTable Table { get; } = new();

    /// <summary>Returns a tune. The first call starts to load it.</summary>
    /// <returns>Null until the tune is loaded.</returns>
    public OpusTape? Tune(string name)
    {
        if (tunes.TryGetValue(name, out var tape)) return tape;
        tunes[name] = null;
        run.Watch(LoadTune(name), $"loading the tune '{name}'");
        return null;
    }

    /// <param name="silentFrames">How long the sound waits before it begins.</param>
    public Track TrackOf(string name, Recording recording, int silentFrames = 0)
    {
        byte[] samples = SamplesOf(recording);
        return recording.Form == RecordingForm.Packed
            ? new TapeTrack(name, new(samples), isEffect: true, silentFrames: silentFrames)
            : new EffectTrack(name, samples, recording.Form == RecordingForm.Stereo, silentFrames);
    }

    /// <summary>
    /// PERF: a recording is only read when it is played for the first time. All together have many megabytes, and a level needs few of
    /// them.
    /// </summary>
    byte[] SamplesOf(Recording recording)
    {
        if (loadedSamples.TryGetValue(recording, out byte[]? samples)) return samples;
        // With FileShare.Delete, the content can be built again while the game is running.
        soundsFile ??= File.OpenHandle(Path.Combine(folder, "sounds"), share: FileShare.Read | FileShare.Delete);
        samples = new byte[recording.Bytes];
        RandomAccess.Read(soundsFile, samples, recording.Offset);
        loadedSamples[recording] = samples;
        return samples;
    }

    public async Task LoadTune(string name) =>
        tunes[name] = await run.ExternalWork(Task.Run(() => Open(Path.Combine(folder, "tunes", name))));

    static OpusTape Open(string path)
    {
        var tape = new OpusTape(File.ReadAllBytes(path));
        _ = new TapeReader(tape);  // PERF: this compiles the decoder's code now. The sound thread must not wait for that later.
        return tape;
    }

    public void Dispose() => soundsFile?.Dispose();
}
