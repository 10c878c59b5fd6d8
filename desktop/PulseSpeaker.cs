using System.Runtime.InteropServices;
using Wemble.Host;

namespace Wemble.Desktop;

/// <summary>
/// Plays sound through the simple interface of PulseAudio, the sound server of many Linux systems. SDL can use PulseAudio too, but it ends
/// the game when the last output is unplugged, and stays silent after the server was restarted. Here the caller opens the speaker again
/// instead.
/// </summary>
static partial class PulseSpeaker
{
    const string Library = "libpulse-simple.so.0";
    const int Playback = 1, Float32 = 5;  // values of pa_stream_direction and pa_sample_format
    const int NoSuchEntity = 5;  // value of pa_error_code: the server is running, but has no output

    /// <summary>
    /// How much sound the server buffers. With less there would be gaps during a garbage collection, with more the player hears a tap too
    /// late (now after 59 ms).
    /// </summary>
    const int BufferMilliseconds = 32;

    /// <summary>How much sound the server asks for at a time.</summary>
    const int RequestMilliseconds = 5;

    /// <summary>Whether PulseAudio is running, with or without an output.</summary>
    public static bool IsServerRunning()
    {
        if (!OperatingSystem.IsLinux() || !NativeLibrary.TryLoad(Library, out _)) return false;
        nint speaker = Open(out int error);
        if (speaker != 0) Close(speaker);
        return speaker != 0 || error == NoSuchEntity;
    }

    /// <summary>Connects the game to PulseAudio, which plays its sound.</summary>
    /// <returns>The speaker, for the other methods. 0 if there is no output now.</returns>
    public static unsafe nint Open(out int error)
    {
        const uint Default = uint.MaxValue;  // PulseAudio chooses the size
        var format = new SampleFormat { Format = Float32, Rate = Mixer.Rate, Channels = 2 };
        var buffer = new BufferSizes
        {
            Max = Default,
            Target = BytesOf(BufferMilliseconds),
            Prebuffer = Default,
            MinRequest = BytesOf(RequestMilliseconds),
            Fragment = Default,
        };
        return Connect(server: null, name: "Wemble", Playback, device: null, stream: "Wemble", &format, map: 0, &buffer, out error);
    }

    static uint BytesOf(int milliseconds) => (uint)(milliseconds * Mixer.Rate / 1000 * 2 * sizeof(float));

    /// <summary>Plays samples. Waits until the server has room for them. Returns false if the output is gone.</summary>
    public static unsafe bool Play(nint speaker, ReadOnlySpan<float> samples)
    {
        fixed (float* first = samples) return Write(speaker, first, (nuint)samples.Length * sizeof(float), out _) >= 0;
    }

    [LibraryImport(Library, EntryPoint = "pa_simple_free")]
    public static partial void Close(nint speaker);

    [LibraryImport(Library, EntryPoint = "pa_simple_new", StringMarshalling = StringMarshalling.Utf8)]
    private static unsafe partial nint Connect(
        string? server, string name, int direction, string? device, string stream, SampleFormat* format, nint map,
        BufferSizes* buffer, out int error);

    [LibraryImport(Library, EntryPoint = "pa_simple_write")]
    private static unsafe partial int Write(nint speaker, float* samples, nuint bytes, out int error);

    /// <summary>PulseAudio's struct pa_sample_spec.</summary>
    struct SampleFormat
    {
        public int Format;
        public uint Rate;
        public byte Channels;
    }

    /// <summary>PulseAudio's struct pa_buffer_attr. The sizes are in bytes.</summary>
    struct BufferSizes
    {
        public uint Max, Target, Prebuffer, MinRequest, Fragment;
    }
}
