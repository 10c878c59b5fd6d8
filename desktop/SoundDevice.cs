using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using Wemble.Host;
using static SDL.SDL3;

namespace Wemble.Desktop;

/// <summary>
/// The machine's loudspeakers: <c>run.Root.Add(new SoundDevice())</c>. Silent while the window is minimised; where there are none,
/// the game plays on without them until some are plugged in.
/// </summary>
/// <remarks>
/// The device takes its samples from a stream, on a thread of its own. Collecting garbage would stop it in the game's code, and be heard:
/// so another thread keeps the stream filled a little ahead. PulseAudio has a store that outlasts the garbage, but now and then it takes
/// more at once than would wait for it: there the device's thread itself mixes what it takes.
/// </remarks>
sealed unsafe class SoundDevice : Component
{
    const int FrameBytes = 2 * sizeof(float), BlockFrames = Mixer.Rate / 200;

    /// <summary>
    /// What the device takes at a time: with less, a busy machine lets it run dry. It is heard as a delay, and so is what waits for it.
    /// </summary>
    const int DeviceFrames = 1024;

    /// <summary>
    /// PulseAudio can take little at a time, since it has more in store. So a tap is heard after 46 ms, and nothing breaks off in ten minutes
    /// while all processors are taken. With 40 in store it would be 55.
    /// </summary>
    const int PulseFrames = 480, PulseStoreMilliseconds = 30;

    const int BlocksBetweenLooks = 200;
    const double SecondsBetweenLooks = 2;

    readonly float[] samples = new float[BlockFrames * 2];
    readonly ManualResetEventSlim isAwake = new(true);
    Mixer mixer = null!;
    SDL_AudioStream* stream;
    Thread? feeder;
    GCHandle self;
    volatile bool ends;

    static bool HasStore => SDL_GetCurrentAudioDriver() == "pulseaudio";

    protected override void Created()
    {
        mixer = Run.Get<Mixer>();
        SDL_setenv_unsafe("PULSE_LATENCY_MSEC", $"{PulseStoreMilliseconds}", 0);  // unless the player has set it
        bool isThere = InitAtHighPriority();
        SDL_SetHint(SDL_HINT_AUDIO_DEVICE_SAMPLE_FRAMES, $"{(HasStore ? PulseFrames : DeviceFrames)}");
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
        if (HasStore) SDL_SetAudioStreamGetCallback(stream, &MixWhatIsTaken, GCHandle.ToIntPtr(self = GCHandle.Alloc(this)));
        else
        {
            feeder = new(Feed) { Name = "Sound", IsBackground = true };
            feeder.Start();
        }
        SDL_ResumeAudioStreamDevice(stream);
        return true;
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
        if (self.IsAllocated) self.Free();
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
        catch (Exception e) { Report(e); }
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void MixWhatIsTaken(nint self, SDL_AudioStream* stream, int lackingBytes, int takenBytes)
    {
        var device = (SoundDevice)GCHandle.FromIntPtr(self).Target!;
        try
        {
            for (int left = lackingBytes; left > 0; left -= BlockFrames * FrameBytes) device.Put();
        }
        catch (Exception e)
        {
            SDL_SetAudioStreamGetCallback(stream, null, 0);
            device.Report(e);
        }
    }

    void Report(Exception e) => Run.Post(() => Run.Report(e, "mixing the sound"));

    void Put()
    {
        mixer.Fill(samples);
        fixed (float* first = samples) SDL_PutAudioStreamData(stream, (nint)first, samples.Length * sizeof(float));
    }
}
