using SDL;
using Wemble.Host;
using static SDL.SDL3;

namespace Wemble.Desktop;

/// <summary>
/// Plays the game's sound on the machine's speakers: <c>run.Root.Add(new SoundDevice())</c>. It is silent while the window is minimised. If
/// the machine has no speakers, the game goes on without sound until some are plugged in.
/// </summary>
/// <remarks>
/// A thread of its own mixes the sound a little ahead and puts it into a buffer, from which the device takes it. So there are no gaps when
/// a garbage collection stops the game's threads for a moment.
/// </remarks>
sealed unsafe class SoundDevice : Component
{
    // A frame is one sample for the left and one for the right. The thread mixes one block of frames at a time.
    const int FrameBytes = 2 * sizeof(float);
    const int BlocksPerSecond = 200, BlockFrames = Mixer.Rate / BlocksPerSecond;

    /// <summary>
    /// How much sound the game asks the device to take at a time. With less there would be gaps on a busy machine, with more the player
    /// hears everything later.
    /// </summary>
    const int RequestedDeviceFrames = 1024;

    /// <summary>
    /// How long to wait for the thread at the end. If PulseAudio has paused its output, the thread never returns from it.
    /// </summary>
    static readonly TimeSpan joinTimeout = TimeSpan.FromSeconds(1);

    /// <summary>The block that was mixed last.</summary>
    readonly float[] samples = new float[BlockFrames * 2];

    /// <summary>Not set while the window is minimised. The thread waits for it.</summary>
    readonly ManualResetEventSlim isWindowVisible = new(true);
    Mixer mixer = null!;

    /// <summary>The buffer from which SDL's device takes the sound. Null if PulseAudio is used, or if there is no device.</summary>
    SDL_AudioStream* stream;
    Thread? soundThread;
    volatile bool isDestroyed;

    protected override void Created()
    {
        mixer = Run.Get<Mixer>();
        // If SDL played through PulseAudio, SDL would end the game when the last output is unplugged. So the game uses PulseAudio directly,
        // unless the player has chosen another sound system with a setting of SDL.
        bool mayUsePulse = SDL_GetHint(SDL_HINT_AUDIO_DRIVER) is null or "pulseaudio";
        if (mayUsePulse && PulseSpeaker.IsServerRunning())
        {
            StartThread(PlayWithPulse);
            return;
        }
        bool hasSoundSystem = SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
        SDL_SetHint(SDL_HINT_AUDIO_DEVICE_SAMPLE_FRAMES, $"{RequestedDeviceFrames}");
        if (hasSoundSystem && TryToOpenDevice()) return;
        Run.Note($"No sound device: {SDL_GetError()}. The game plays on silently.");
        if (hasSoundSystem) Begin(WaitForDevice());
    }

    /// <summary>Starts the thread that mixes the sound. If it fails, the game goes on without sound.</summary>
    void StartThread(Action play)
    {
        soundThread = new(() =>
        {
            SDL_SetCurrentThreadPriority(SDL_ThreadPriority.SDL_THREAD_PRIORITY_TIME_CRITICAL);
            try { play(); }
            catch (Exception e) { Run.Post(() => Run.Report(e, "mixing the sound")); }
        }) { Name = "Sound", IsBackground = true };
        soundThread.Start();
    }

    void PlayWithPulse()
    {
        while (!isDestroyed)
        {
            nint speaker = PulseSpeaker.Open(out _);
            if (speaker == 0) SkipOneSecond();  // there is no output now: try again in a second
            else
            {
                mixer.StartMixing();
                while (!isDestroyed && isWindowVisible.IsSet)
                {
                    mixer.Fill(samples);
                    if (!PulseSpeaker.Play(speaker, samples)) break;  // the output is gone: open the speaker again
                }
                PulseSpeaker.Close(speaker);
            }
            isWindowVisible.Wait();  // the game is silent while its window is minimised
        }
    }

    /// <summary>Waits for a second. The sound goes on meanwhile, but isn't heard.</summary>
    void SkipOneSecond()
    {
        for (int blocks = BlocksPerSecond; !isDestroyed && isWindowVisible.IsSet && blocks > 0; blocks--)
        {
            mixer.Fill(samples);
            SDL_Delay(1000 / BlocksPerSecond);
        }
    }

    /// <summary>Tries again to open a device whenever one was plugged in or out.</summary>
    IEnumerator<Wait> WaitForDevice()
    {
        do
        {
            int deviceCount = CountDevices();
            while (CountDevices() == deviceCount) yield return Wait.Seconds(2);
        }
        while (!TryToOpenDevice());
    }

    static int CountDevices()
    {
        using var devices = SDL_GetAudioPlaybackDevices();
        return devices?.Count ?? 0;
    }

    bool TryToOpenDevice()
    {
        var format = new SDL_AudioSpec { format = SDL_AUDIO_F32, channels = 2, freq = Mixer.Rate };
        stream = SDL_OpenAudioDeviceStream(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, &format, null, 0);
        if (stream == null) return false;
        mixer.StartMixing();
        StartThread(PlayWithSdl);
        SDL_ResumeAudioStreamDevice(stream);
        return true;
    }

    void PlayWithSdl()
    {
        int framesToKeepReady = 0, blocksUntilCheck = 0;
        while (!isDestroyed)
        {
            isWindowVisible.Wait();
            if (blocksUntilCheck == 0)
            {
                framesToKeepReady = FramesToKeepReady();  // changes when the player plugs in headphones, for example
                blocksUntilCheck = BlocksPerSecond;
            }
            bool isEnoughReady = SDL_GetAudioStreamQueued(stream) >= framesToKeepReady * FrameBytes;
            if (isEnoughReady)
            {
                SDL_DelayNS(1_000_000);
                continue;
            }
            mixer.Fill(samples);
            fixed (float* first = samples) SDL_PutAudioStreamData(stream, (nint)first, samples.Length * sizeof(float));
            blocksUntilCheck--;
        }
    }

    /// <summary>How much mixed sound to keep ready: as much as the device takes at a time, and one block more.</summary>
    int FramesToKeepReady()
    {
        SDL_AudioSpec format;
        int deviceFrames;
        bool isKnown = SDL_GetAudioDeviceFormat(SDL_GetAudioStreamDevice(stream), &format, &deviceFrames);
        if (!isKnown || format.freq <= 0) return RequestedDeviceFrames + BlockFrames;
        int mixerFrames = (int)((long)deviceFrames * Mixer.Rate / format.freq);  // the same time at the mixer's rate

        // If the device takes very little at a time, keep more sound ready, because a garbage collection stops the mixing for a moment.
        return Math.Max(mixerFrames, RequestedDeviceFrames) + BlockFrames;
    }

    protected override void Paused(bool isPaused)
    {
        if (isPaused) isWindowVisible.Reset();
        else isWindowVisible.Set();
        if (stream == null) return;
        if (isPaused) SDL_PauseAudioStreamDevice(stream);
        else SDL_ResumeAudioStreamDevice(stream);
    }

    protected override void Destroyed()
    {
        isDestroyed = true;
        isWindowVisible.Set();
        soundThread?.Join(joinTimeout);
        if (stream != null) SDL_DestroyAudioStream(stream);
        stream = null;
    }
}
