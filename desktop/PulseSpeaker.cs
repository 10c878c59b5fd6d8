using System.Runtime.InteropServices;
using Wemble.Host;

namespace Wemble.Desktop;

/// <summary>
/// PulseAudio's loudspeakers, by its simple interface. The sound library has a way of its own to them, but it ends the game where no output
/// is left, and is silent for good once the server was started anew. Here both are one: what can't be played goes by unheard, until it can.
/// </summary>
static partial class PulseSpeaker
{
    const string Library = "libpulse-simple.so.0";
    const int Playback = 1, Float32 = 5;  // pa_stream_direction, pa_sample_format
    const int NoOutput = 5;  // pa_error_code: the server is there, and knows nothing to play on

    /// <summary>It outlasts a collection of garbage, and is heard as a delay: so a tap is heard after 59 ms. The server asks for little at a time.</summary>
    const int StoreMilliseconds = 32, AskedMilliseconds = 5;

    /// <summary>The server runs, with or without an output.</summary>
    public static bool IsThere()
    {
        if (!OperatingSystem.IsLinux() || !NativeLibrary.TryLoad(Library, out _)) return false;
        nint speaker = Open(out int error);
        if (speaker != 0) Free(speaker);
        return speaker != 0 || error == NoOutput;
    }

    /// <returns>0: there is nothing to play on just now.</returns>
    public static unsafe nint Open(out int error)
    {
        const uint ServersChoice = uint.MaxValue;
        var form = new SampleForm { Format = Float32, Rate = Mixer.Rate, Channels = 2 };
        var store = new Store { Most = ServersChoice, Target = BytesOf(StoreMilliseconds), Before = ServersChoice, Least = BytesOf(AskedMilliseconds), Fragment = ServersChoice };
        return New(null, "Wemble", Playback, null, "Wemble", &form, 0, &store, out error);
    }

    static uint BytesOf(int milliseconds) => (uint)(milliseconds * Mixer.Rate / 1000 * 2 * sizeof(float));

    /// <summary>Waits until there is room for them.</summary>
    public static unsafe bool Play(nint speaker, ReadOnlySpan<float> samples)
    {
        fixed (float* first = samples) return Write(speaker, first, (nuint)samples.Length * sizeof(float), out _) >= 0;
    }

    [LibraryImport(Library, EntryPoint = "pa_simple_free")]
    public static partial void Free(nint speaker);

    [LibraryImport(Library, EntryPoint = "pa_simple_new", StringMarshalling = StringMarshalling.Utf8)]
    private static unsafe partial nint New(string? server, string name, int direction, string? device, string stream, SampleForm* form, nint map, Store* store, out int error);

    [LibraryImport(Library, EntryPoint = "pa_simple_write")]
    private static unsafe partial int Write(nint speaker, float* samples, nuint bytes, out int error);

    struct SampleForm
    {
        public int Format;
        public uint Rate;
        public byte Channels;
    }

    /// <summary>In bytes.</summary>
    struct Store
    {
        public uint Most, Target, Before, Least, Fragment;
    }
}
