namespace Wemble.Host;

/// <summary>One piece of music that goes round. Its place runs on with the clock, its volume fades in game time.</summary>
public sealed class Tune
{
    public const double FadeSeconds = .7;

    readonly Clock clock;
    Track? track;
    double startedAt, startedFrom;
    float fadeFrom, fadeTo;
    double fadeStart, fadeSeconds;
    double endsAt = double.NegativeInfinity;

    internal Tune(string name, double seconds, Clock clock)
    {
        Name = name;
        Seconds = seconds;
        this.clock = clock;
    }

    public string Name { get; }

    /// <summary>Until it begins again; 0 for a tune that is not there.</summary>
    public double Seconds { get; }

    /// <summary>Where <see cref="Stop"/> was called last: from there it goes on.</summary>
    public double KeptPlace { get; private set; }

    /// <summary>True until a stop has faded out.</summary>
    public bool IsPlaying => clock.Time < endsAt;

    public double Place
    {
        get
        {
            if (!IsPlaying) return KeptPlace;
            double place = startedFrom + clock.Real - startedAt;
            return Seconds > 0 ? place % Seconds : place;
        }
    }

    public float Volume
    {
        get
        {
            double part = fadeSeconds > 0 ? Math.Clamp((clock.Time - fadeStart) / fadeSeconds, 0, 1) : 1;
            return fadeFrom + (fadeTo - fadeFrom) * (float)Ease.OutQuad.Apply(part);
        }
        set => (fadeFrom, fadeTo, fadeSeconds) = (value, value, 0);
    }

    /// <summary>From where it is or was stopped, or from its start; fades in from its present volume.</summary>
    public void Play(float volume = 1, bool fromStart = false)
    {
        if (double.IsPositiveInfinity(endsAt) && !fromStart)
        {
            FadeTo(volume, FadeSeconds);
            return;
        }
        startedFrom = fromStart ? 0 : KeptPlace;
        startedAt = clock.Real;
        track?.Leave();
        track = null;
        endsAt = double.PositiveInfinity;
        FadeTo(volume, FadeSeconds);
    }

    /// <summary>Keeps the place of this moment and fades out.</summary>
    public void Stop()
    {
        if (!double.IsPositiveInfinity(endsAt)) return;
        KeptPlace = Place;
        FadeTo(0, FadeSeconds);
        endsAt = clock.Time + FadeSeconds;
    }

    public void FadeTo(float volume, double s)
    {
        fadeFrom = Volume;
        fadeTo = volume;
        fadeStart = clock.Time;
        fadeSeconds = s;
    }

    /// <summary>Unheard, it costs nothing: it is taken up again where the clock says.</summary>
    /// <param name="share">Of its own volume.</param>
    internal void PassOn(Mixer mixer, AudioContent content, bool isHeard, float share)
    {
        if (!IsPlaying || !isHeard)
        {
            track?.Leave();
            track = null;
            return;
        }
        if (track == null && Seconds > 0 && content.Tune(Name) is { } tape)
            mixer.Add(track = new TapeTrack(Name, tape, (int)(Place * Mixer.Rate)));
        if (track != null) track.Gain = Volume * share;
    }
}
