using SDL;
using Wemble.Host;
using static SDL.SDL3;

namespace Wemble.Desktop;

/// <summary>
/// The machine's loudspeakers: <c>run.Root.Add(new SoundDevice())</c>. Silent while the window is minimised; where there are none,
/// the game plays on without them until some are plugged in.
/// </summary>
/// <remarks>
/// The device takes its samples on a thread of its own. Collecting garbage would stop it in the game's code, and be heard: so another
/// thread mixes a little ahead, into the device's stream or PulseAudio's store.
/// </remarks>
sealed unsafe class SoundDevice : Component
{
    const int FrameBytes = 2 * sizeof(float), BlockFrames = Mixer.Rate / 200;

    /// <summary>
    /// What the device takes at a time: with less, a busy machine lets it run dry. It is heard as a delay, and so is what waits for it.
    /// </summary>
    const int DeviceFrames = 1024;

    const int BlocksBetweenLooks = 200;
    const double SecondsBetweenLooks = 2;

    /// <summary>PulseAudio may have halted its output: then it takes nothing, and lets nobody go.</summary>
    static readonly TimeSpan longestGoodbye = TimeSpan.FromSeconds(1);

    readonly float[] samples = new float[BlockFrames * 2];
    readonly ManualResetEventSlim isAwake = new(true);
    Mixer mixer = null!;
    SDL_AudioStream* stream;
    Thread? feeder;
    volatile bool ends;

    protected override void Created()
    {
        mixer = Run.Get<Mixer>();
        // A driver that the player has named for this library's programs is taken.
        if (SDL_GetHint(SDL_HINT_AUDIO_DRIVER) is null or "pulseaudio" && PulseSpeaker.IsThere())
        {
            KeepFed(FeedPulse);
            return;
        }
        bool isThere = SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
        SDL_SetHint(SDL_HINT_AUDIO_DEVICE_SAMPLE_FRAMES, $"{DeviceFrames}");
        if (isThere && TryToOpen()) return;
        Run.Note($"No sound device: {SDL_GetError()}. The game plays on silently.");
        if (isThere) Begin(OpenWhatIsPluggedIn());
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
        KeepFed(Feed);
        SDL_ResumeAudioStreamDevice(stream);
        return true;
    }

    /// <summary>An error ends the sound alone, not the game.</summary>
    void KeepFed(Action feed)
    {
        feeder = new(() =>
        {
            SDL_SetCurrentThreadPriority(SDL_ThreadPriority.SDL_THREAD_PRIORITY_TIME_CRITICAL);
            try { feed(); }
            catch (Exception e) { Run.Post(() => Run.Report(e, "mixing the sound")); }
        }) { Name = "Sound", IsBackground = true };
        feeder.Start();
    }

    /// <summary>Some systems have their own mind. Where they take little, garbage would still be heard.</summary>
    int FramesTaken()
    {
        SDL_AudioSpec form;
        int frames;
        return !SDL_GetAudioDeviceFormat(SDL_GetAudioStreamDevice(stream), &form, &frames) || form.freq <= 0 ? DeviceFrames
            : Math.Max((int)((long)frames * Mixer.Rate / form.freq), DeviceFrames);
    }

    protected override void Paused(bool now)
    {
        if (now) isAwake.Reset();
        else isAwake.Set();
        if (stream == null) return;
        if (now) SDL_PauseAudioStreamDevice(stream);
        else SDL_ResumeAudioStreamDevice(stream);
    }

    protected override void Destroyed()
    {
        ends = true;
        isAwake.Set();
        feeder?.Join(longestGoodbye);
        if (stream != null) SDL_DestroyAudioStream(stream);
        stream = null;
    }

    void Feed()
    {
        for (int ahead = 0, left = 0; !ends;)
        {
            isAwake.Wait();
            // The player may have changed to headphones that take more.
            if (left == 0) (ahead, left) = (FramesTaken() + BlockFrames, BlocksBetweenLooks);
            if (SDL_GetAudioStreamQueued(stream) >= ahead * FrameBytes) SDL_DelayNS(1_000_000);
            else
            {
                mixer.Fill(samples);
                fixed (float* first = samples) SDL_PutAudioStreamData(stream, (nint)first, samples.Length * sizeof(float));
                left--;
            }
        }
    }

    void FeedPulse()
    {
        while (!ends)
        {
            nint speaker = PulseSpeaker.Open(out _);
            if (speaker != 0) mixer.Listen();
            for (int left = BlocksBetweenLooks; !ends && isAwake.IsSet && left > 0;)
            {
                mixer.Fill(samples);
                if (speaker == 0)
                {
                    SDL_Delay(1000 * BlockFrames / Mixer.Rate);
                    left--;
                }
                else if (!PulseSpeaker.Play(speaker, samples)) left = 0;
            }
            if (speaker != 0) PulseSpeaker.Free(speaker);
            isAwake.Wait();
        }
    }
}
