using SDL;
using Wemble.Host;
using static SDL.SDL3;

namespace Wemble.Desktop;

/// <summary>
/// The machine's loudspeakers: <c>run.Root.Add(new SoundDevice())</c>. Silent while the window is minimised; where there are none,
/// the game plays on without them.
/// </summary>
/// <remarks>
/// The device takes its samples from a stream, on a thread that never enters the game's code: collecting garbage would stop it there,
/// and be heard. Another thread keeps the stream filled a little ahead.
/// </remarks>
sealed unsafe class SoundDevice : Component
{
    const int FrameBytes = 2 * sizeof(float), BlockFrames = Mixer.Rate / 200;

    /// <summary>
    /// What the device takes at a time: with less, a busy machine lets it run dry. It is heard as a delay, and so is what waits for it.
    /// </summary>
    const int DeviceFrames = 1024;

    readonly float[] samples = new float[BlockFrames * 2];
    readonly ManualResetEventSlim isAwake = new(true);
    Mixer mixer = null!;
    SDL_AudioStream* stream;
    Thread? feeder;
    int ahead;
    volatile bool ends;

    protected override void Created()
    {
        mixer = Run.Get<Mixer>();
        var form = new SDL_AudioSpec { format = SDL_AUDIO_F32, channels = 2, freq = Mixer.Rate };
        SDL_SetHint(SDL_HINT_AUDIO_DEVICE_SAMPLE_FRAMES, $"{DeviceFrames}");
        if (SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO))
            stream = SDL_OpenAudioDeviceStream(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, &form, null, 0);
        if (stream == null)
        {
            Run.Note($"No sound device: {SDL_GetError()}. The game plays on silently.");
            return;
        }
        ahead = FramesTaken() + BlockFrames;
        mixer.Listen();
        feeder = new(Feed) { Name = "Sound", IsBackground = true };
        feeder.Start();
        SDL_ResumeAudioStreamDevice(stream);
    }

    /// <summary>Some systems have their own mind. Where they take little, garbage would still be heard.</summary>
    int FramesTaken()
    {
        SDL_AudioSpec form;
        int frames;
        return SDL_GetAudioDeviceFormat(SDL_GetAudioStreamDevice(stream), &form, &frames) ? Math.Max(frames, DeviceFrames) : DeviceFrames;
    }

    protected override void Paused(bool now)
    {
        if (stream == null) return;
        if (now)
        {
            SDL_PauseAudioStreamDevice(stream);
            isAwake.Reset();
        }
        else
        {
            isAwake.Set();
            SDL_ResumeAudioStreamDevice(stream);
        }
    }

    protected override void Destroyed()
    {
        ends = true;
        isAwake.Set();
        feeder?.Join();
        if (stream != null) SDL_DestroyAudioStream(stream);
        stream = null;
        isAwake.Dispose();
    }

    /// <summary>An error ends the sound alone, not the game.</summary>
    void Feed()
    {
        SDL_SetCurrentThreadPriority(SDL_ThreadPriority.SDL_THREAD_PRIORITY_TIME_CRITICAL);
        try
        {
            while (!ends)
            {
                isAwake.Wait();
                if (SDL_GetAudioStreamQueued(stream) >= ahead * FrameBytes) SDL_DelayNS(1_000_000);
                else Put();
            }
        }
        catch (Exception e) { Run.Post(() => Run.Report(e, "mixing the sound")); }
    }

    void Put()
    {
        mixer.Fill(samples);
        fixed (float* first = samples) SDL_PutAudioStreamData(stream, (nint)first, samples.Length * sizeof(float));
    }
}
