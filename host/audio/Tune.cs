namespace Wemble.Host;

/// <summary>A piece of background music, which repeats. Its position follows the real time, and its volume fades in game time.</summary>
public sealed class Tune
{
    public const double FadeSeconds = .7;

    readonly Clock clock;
    Track? track;

    /// <summary>When the tune was started, and at which position.</summary>
    double startTime, startPosition;
    float fadeFrom, fadeTo;
    double fadeStart, fadeSeconds;

    /// <summary>When the tune has faded out after <see cref="Stop"/>. Infinity after <see cref="Play"/>.</summary>
    double endsAt = double.NegativeInfinity;

    internal Tune(string name, double seconds, Clock clock)
    {
        Name = name;
        Seconds = seconds;
        this.clock = clock;
    }

    public string Name { get; }

    /// <summary>The length of the tune. After that it begins again. 0 if there is no such tune.</summary>
    public double Seconds { get; }

    /// <summary>The position at which the tune was stopped. <see cref="Play"/> continues there.</summary>
    public double StoppedPosition { get; private set; }

    /// <summary>After <see cref="Stop"/> this stays true until the tune has faded out.</summary>
    public bool IsPlaying => clock.Time < endsAt;

    /// <summary>True as soon as <see cref="Stop"/> is called, and before the first <see cref="Play"/>.</summary>
    bool IsStopped => !double.IsPositiveInfinity(endsAt);

    /// <summary>In seconds from the start of the tune.</summary>
    public double Position
    {
        get
        {
            if (!IsPlaying) return StoppedPosition;
            double position = startPosition + clock.Real - startTime;
            return Seconds > 0 ? position % Seconds : position;
        }
    }

    public float Volume
    {
        get
        {
            double progress = fadeSeconds > 0 ? Math.Clamp((clock.Time - fadeStart) / fadeSeconds, 0, 1) : 1;
            return fadeFrom + (fadeTo - fadeFrom) * (float)Ease.OutQuad.Apply(progress);
        }
        set
        {
            fadeFrom = value;
            fadeTo = value;
            fadeSeconds = 0;
        }
    }

    /// <summary>Plays the tune and fades it in. It continues where it was stopped, unless <paramref name="fromStart"/> is set.</summary>
    public void Play(float volume = 1, bool fromStart = false)
    {
        if (!IsStopped && !fromStart)  // it is playing already, so only the volume changes
        {
            FadeTo(volume, FadeSeconds);
            return;
        }
        startPosition = fromStart ? 0 : StoppedPosition;
        startTime = clock.Real;
        track?.FadeOut();
        track = null;  // UpdateMixer makes a new one, which begins at the new position
        endsAt = double.PositiveInfinity;  // until Stop is called
        FadeTo(volume, FadeSeconds);
    }

    /// <summary>Stores the position and fades out.</summary>
    public void Stop()
    {
        if (IsStopped) return;
        StoppedPosition = Position;
        FadeTo(0, FadeSeconds);
        endsAt = clock.Time + FadeSeconds;
    }

    public void FadeTo(float volume, double seconds)
    {
        fadeFrom = Volume;
        fadeTo = volume;
        fadeStart = clock.Time;
        fadeSeconds = seconds;
    }

    /// <summary>
    /// Starts, changes or ends the tune's track in the mixer. While the tune isn't heard it has no track. Later it continues at the
    /// position that the clock gives.
    /// </summary>
    /// <param name="volumeFactor">Is multiplied with the tune's own volume.</param>
    internal void UpdateMixer(Mixer mixer, AudioContent content, bool isHeard, float volumeFactor)
    {
        if (!IsPlaying || !isHeard)
        {
            track?.FadeOut();
            track = null;
            return;
        }
        bool tuneExists = Seconds > 0;
        if (track == null && tuneExists && content.TapeOf(Name) is { } tape)
        {
            track = new TapeTrack(Name, tape, (int)(Position * Mixer.Rate));
            mixer.Add(track);
        }
        if (track != null) track.Gain = Volume * volumeFactor;
    }
}
