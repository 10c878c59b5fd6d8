using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using Wemble.Host;
using static SDL.SDL3;

namespace Wemble.Desktop;

/// <summary>
/// The machine's loudspeakers: <c>run.Root.Add(new SoundDevice())</c>. Silent while the window is minimised; where there are none,
/// the game plays on without them.
/// </summary>
sealed unsafe class SoundDevice : Component
{
    readonly float[] samples = new float[4096];
    Mixer mixer = null!;
    SDL_AudioStream* stream;
    GCHandle self;
    bool hasFailed;

    protected override void Created()
    {
        mixer = Run.Get<Mixer>();
        var form = new SDL_AudioSpec { format = SDL_AUDIO_F32, channels = 2, freq = Mixer.Rate };
        self = GCHandle.Alloc(this);
        if (SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO))
            stream = SDL_OpenAudioDeviceStream(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, &form, &Feed, GCHandle.ToIntPtr(self));
        if (stream == null)
        {
            Run.Note($"No sound device: {SDL_GetError()}. The game plays on silently.");
            return;
        }
        mixer.Listen();
        SDL_ResumeAudioStreamDevice(stream);
    }

    protected override void Paused(bool now)
    {
        if (stream == null) return;
        if (now) SDL_PauseAudioStreamDevice(stream);
        else SDL_ResumeAudioStreamDevice(stream);
    }

    protected override void Destroyed()
    {
        if (stream != null) SDL_DestroyAudioStream(stream);  // waits until no thread is in Feed any more
        stream = null;
        self.Free();
    }

    /// <summary>Called by a thread of the device whenever it runs short.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void Feed(nint self, SDL_AudioStream* stream, int missing, int total)
    {
        var device = (SoundDevice)GCHandle.FromIntPtr(self).Target!;
        try { device.Put(stream, missing / sizeof(float)); }
        catch (Exception e) { device.Fail(e); }
    }

    void Put(SDL_AudioStream* to, int missing)
    {
        while (missing > 0 && !hasFailed)
        {
            var part = samples.AsSpan(0, Math.Min(samples.Length, (missing + 1) / 2 * 2));
            mixer.Fill(part);
            fixed (float* first = part) SDL_PutAudioStreamData(to, (nint)first, part.Length * sizeof(float));
            missing -= part.Length;
        }
    }

    /// <summary>An error must not reach the device's thread: it would end the process.</summary>
    void Fail(Exception error)
    {
        hasFailed = true;
        Run.Post(() => Run.Report(error, "mixing the sound"));
    }
}
