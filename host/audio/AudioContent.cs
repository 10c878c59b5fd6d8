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
    readonly Dictionary<string, OpusTape?> tapes = [];
    readonly Dictionary<Recording, byte[]> loadedRecordings = [];
    SafeFileHandle? soundsFile;

    public AudioContent(Run run)
    {
        this.run = run;
        folder = Path.Combine(run.Get<Assets>().Folder, "audio");
        if (run.Get<Assets>().Load<byte[]>("audio/table") is { } table) Table = AudioTable.Read(table);
        else run.Note("The content has no sounds: the game plays on silently.");
    }

    public AudioTable Table { get; } = new();

    /// <summary>Returns the compressed form of a tune. The first call starts to load it.</summary>
    /// <returns>Null until the tune is loaded.</returns>
    public OpusTape? TapeOf(string name)
    {
        if (tapes.TryGetValue(name, out var tape)) return tape;
        tapes[name] = null;
        run.Watch(LoadTune(name), $"loading the tune '{name}'");
        return null;
    }

    /// <param name="silentFrames">How long the sound waits before it begins.</param>
    public Track MakeTrack(string name, Recording recording, int silentFrames = 0)
    {
        byte[] bytes = BytesOf(recording);
        return recording.Form == RecordingForm.Compressed
            ? new TapeTrack(name, new(bytes), isEffect: true, silentFrames: silentFrames)
            : new SampleTrack(name, bytes, recording.Form == RecordingForm.Stereo, silentFrames);
    }

    /// <summary>
    /// PERF: a recording is only read when it is played for the first time. All together have many megabytes, and a level needs few of
    /// them.
    /// </summary>
    byte[] BytesOf(Recording recording)
    {
        if (loadedRecordings.TryGetValue(recording, out byte[]? bytes)) return bytes;
        // With FileShare.Delete, the content can be built again while the game is running.
        soundsFile ??= File.OpenHandle(Path.Combine(folder, "sounds"), share: FileShare.Read | FileShare.Delete);
        bytes = new byte[recording.Bytes];
        RandomAccess.Read(soundsFile, bytes, recording.Offset);
        loadedRecordings[recording] = bytes;
        return bytes;
    }

    public async Task LoadTune(string name) =>
        tapes[name] = await run.ExternalWork(Task.Run(() => Open(Path.Combine(folder, "tunes", name))));

    static OpusTape Open(string path)
    {
        var tape = new OpusTape(File.ReadAllBytes(path));
        _ = new TapeReader(tape);  // PERF: this compiles the decoder's code now. The sound thread must not wait for that later.
        return tape;
    }

    public void Dispose() => soundsFile?.Dispose();
}
