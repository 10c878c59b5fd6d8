using Microsoft.Win32.SafeHandles;

namespace Wemble.Host;

/// <summary>The packed sounds and tunes of a run: the table at once, what sounds only when someone listens.</summary>
sealed class AudioContent : IDisposable
{
    readonly Run run;
    readonly string folder;
    readonly Dictionary<string, OpusTape?> tapes = [];
    readonly Dictionary<Recording, byte[]> heard = [];
    SafeFileHandle? sounds;

    public AudioContent(Run run)
    {
        this.run = run;
        folder = Path.Combine(run.Get<Assets>().Folder, "audio");
        if (run.Get<Assets>().Load<byte[]>("audio/table") is { } table) Table = AudioTable.Read(table);
        else run.Note("The content has no sounds: the game plays on silently.");
    }

    public AudioTable Table { get; } = new();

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
        var own = SamplesOf(recording);
        return recording.Form == RecordingForm.Packed
            ? new TapeTrack(name, new(own), isEffect: true, silentFrames: silentFrames)
            : new EffectTrack(name, own, recording.Form == RecordingForm.Stereo, silentFrames);
    }

    /// <summary>PERF: read when first heard. One is small; all together are many megabytes, most of which a level never plays.</summary>
    byte[] SamplesOf(Recording recording)
    {
        if (heard.TryGetValue(recording, out byte[]? samples)) return samples;
        sounds ??= File.OpenHandle(Path.Combine(folder, "sounds"), share: FileShare.Read | FileShare.Delete);
        samples = new byte[recording.Bytes];
        RandomAccess.Read(sounds, samples, recording.Offset);
        return heard[recording] = samples;
    }

    public async Task LoadTune(string name) => tapes[name] = await run.ExternalWork(Task.Run(() => Open(Path.Combine(folder, "tunes", name))));

    static OpusTape Open(string path)
    {
        var tape = new OpusTape(File.ReadAllBytes(path));
        _ = new TapeReader(tape);  // PERF: the codec is compiled here and not by the device's thread, which must never wait
        return tape;
    }

    public void Dispose() => sounds?.Dispose();
}
