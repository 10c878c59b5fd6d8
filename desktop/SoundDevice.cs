using SDL;
using Wemble.Host;
using static SDL.SDL3;

namespace Wemble.Desktop;

/// <summary>
/// The machine's loudspeakers: <c>run.Root.Add(new SoundDevice())</c>. Silent while the window is minimised; where there are none,
/// the game plays on without them until some are plugged in.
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

    /// <summary>
    /// PulseAudio keeps what it has taken: it can take little at a time and still have more in store. With 20 ms there a tap is heard after 57,
    /// and where all processors are taken, a gap of 5 ms comes every few minutes; with 40 there are none, but a tap is heard after 88.
    /// </summary>
    const int PulseFrames = 480, PulseStoreMilliseconds = 20;

    const int BlocksBetweenLooks = 200;
    const double SecondsBetweenLooks = 2;

    readonly float[] samples = new float[BlockFrames * 2];
    readonly ManualResetEventSlim isAwake = new(true);
    Mixer mixer = null!;
    SDL_AudioStream* stream;
    Thread? feeder;
    int least;
    volatile bool ends;

    protected override void Created()
    {
        mixer = Run.Get<Mixer>();
        SDL_setenv_unsafe("PULSE_LATENCY_MSEC", $"{PulseStoreMilliseconds}", 0);  // unless the player has his own
        bool isThere = InitAtHighPriority();
        least = SDL_GetCurrentAudioDriver() == "pulseaudio" ? PulseFrames : DeviceFrames;
        SDL_SetHint(SDL_HINT_AUDIO_DEVICE_SAMPLE_FRAMES, $"{least}");
        if (isThere && TryToOpen()) return;
        Run.Note($"No sound device: {SDL_GetError()}. The game plays on silently.");
        if (isThere) Begin(OpenWhatIsPluggedIn());
    }

    /// <summary>
    /// PulseAudio's threads begin here and get the priority of this one, where the system allows. The one that waits for new loudspeakers
    /// asks for the lowest, but it takes the lock of those that play, again and again: halted there on a busy machine, it silences them
    /// for a quarter of a second. So its wish is not heard.
    /// </summary>
    static bool InitAtHighPriority()
    {
        SDL_SetCurrentThreadPriority(SDL_ThreadPriority.SDL_THREAD_PRIORITY_HIGH);
        SDL_SetHint(SDL_HINT_THREAD_PRIORITY_POLICY, "rr");
        bool isThere = SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
        SDL_ResetHint(SDL_HINT_THREAD_PRIORITY_POLICY);
        SDL_SetCurrentThreadPriority(SDL_ThreadPriority.SDL_THREAD_PRIORITY_NORMAL);
        return isThere;
    }

    IEnumerator<Wait> OpenWhatIsPluggedIn()
    {
        int known;
        do
        {
            known = CountDevices();
            while (CountDevices() == known) yield return Wait.Seconds(SecondsBetweenLooks);
        }
        while (!TryToOpen());
    }

    static int CountDevices()
    {
        using var devices = SDL_GetAudioPlaybackDevices();
        return devices?.Count ?? 0;
    }

    bool TryToOpen()
    {
        var form = new SDL_AudioSpec { format = SDL_AUDIO_F32, channels = 2, freq = Mixer.Rate };
        stream = SDL_OpenAudioDeviceStream(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, &form, null, 0);
        if (stream == null) return false;
        mixer.Listen();
        feeder = new(Feed) { Name = "Sound", IsBackground = true };
        feeder.Start();
        SDL_ResumeAudioStreamDevice(stream);
        return true;
    }

    /// <summary>Some systems have their own mind. Where they take little, garbage would still be heard.</summary>
    int FramesTaken()
    {
        SDL_AudioSpec form;
        int frames;
        return !SDL_GetAudioDeviceFormat(SDL_GetAudioStreamDevice(stream), &form, &frames) || form.freq <= 0 ? least
            : Math.Max((int)((long)frames * Mixer.Rate / form.freq), least);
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
            for (int ahead = 0, left = 0; !ends;)
            {
                isAwake.Wait();
                // The player may have changed to headphones that take more.
                if (left == 0) (ahead, left) = (FramesTaken() + BlockFrames, BlocksBetweenLooks);
                if (SDL_GetAudioStreamQueued(stream) >= ahead * FrameBytes) SDL_DelayNS(1_000_000);
                else
                {
                    Put();
                    left--;
                }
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
