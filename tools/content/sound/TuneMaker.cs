using Wemble.Host;

namespace Wemble.ContentBuilder.Sound;

/// <summary>Plays a score: notes with the small unevenness of hands, the room around them, and the level that was asked for.</summary>
sealed class TuneMaker
{
    const int Variants = 3;
    const double TremoloSeconds = .085;
    const double TailSeconds = 4;

    readonly Score score;
    readonly StereoBuffer dry, sent;
    readonly Dictionary<(Player, int Cents, int Frames, int Force, int Variant), float[]> played = [];
    Chance chance;

    public TuneMaker(Score score)
    {
        this.score = score;
        int frames = Frame(score.Seconds + (score.IsRing ? 0 : TailSeconds));
        dry = new(frames);
        sent = new(frames);
        chance = new(Chance.Seed(score.Name));
    }

    static int Frame(double seconds) => (int)Math.Round(seconds * Mixer.Rate);

    /// <param name="bent">Decibels taken from its highest peak.</param>
    public StereoBuffer Make(out double bent)
    {
        MakeRaw();
        bent = Leveller.Bring(dry, score.Loud, score.IsRing ? Loudness.OfWholePiece : Loudness.OfLoudestMoment);
        if (!score.IsRing) dry.CutSilence();
        return dry;
    }

    /// <summary>All players in their room, not yet levelled.</summary>
    public StereoBuffer MakeRaw()
    {
        foreach (var (player, strokes) in score.Parts)
            foreach (var stroke in strokes) Play(player, stroke);
        new Room(score.Room).Answer(sent, dry, gain: .4, score.IsRing);
        return dry;
    }

    void Play(Player player, Stroke stroke)
    {
        double at = stroke.At * score.StepSeconds, seconds = stroke.Steps * score.StepSeconds;
        double gain = player.Gain + stroke.Gain + stroke.Force * 4.5 + chance.Next() * 1.2 + (stroke.At % score.StepsInBar == 0 ? 1 : 0);
        at += chance.Next() * .005;
        if (stroke.Grace is { } grace)
        {
            Lay(player, grace, at, .09, stroke.Force, gain - 4);
            at += .07;
        }
        foreach (double pitch in stroke.Pitches)
        {
            if (stroke.IsTremolo) PlayTremolo(player, pitch, at, seconds, stroke.Force, gain);
            else Lay(player, pitch, at, seconds, stroke.Force, gain);
            at += stroke.Pitches.Length > 1 && !player.Voice.IsHeld ? .012 : 0;  // a chord is struck one string after the other
        }
    }

    /// <summary>Struck: light strokes, faster than one can count. Sung or blown: to and fro between two notes.</summary>
    void PlayTremolo(Player player, double pitch, double at, double seconds, int force, double gain)
    {
        int times = Math.Max(2, (int)(seconds / TremoloSeconds));
        for (int i = 0; i < times; i++)
        {
            bool isLast = i == times - 1;
            double now = player.Voice.IsHeld && i % 2 == 1 ? score.Scale.Move(pitch, 1) : pitch;
            double swell = i == 0 ? 0 : -5 + 2 * Math.Sin(Math.PI * i / times);
            Lay(player, now, at + i * seconds / times + chance.Next() * .004, isLast ? TremoloSeconds : seconds / times * 1.2, force, gain + swell);
        }
    }

    void Lay(Player player, double pitch, double at, double seconds, int force, double gain)
    {
        float[] sound = Sound(player, pitch, seconds, force);
        double factor = Loudness.ToFactor(gain + (player.IsDrum && pitch == 3 ? -5 : 0));
        int frame = Math.Max(score.IsRing ? int.MinValue : 0, Frame(at));
        dry.Lay(sound, frame, factor, player.Pan, score.IsRing);
        sent.Lay(sound, frame, factor * player.Room, player.Pan, score.IsRing);
    }

    /// <summary>Each note is made a few times and then used again: no two strokes in a row sound the same.</summary>
    float[] Sound(Player player, double pitch, double seconds, int force)
    {
        int frames = player.Voice.IsHeld ? Frame(seconds + player.Voice.Release * .7)
            : player.Stop is { } stop ? Math.Min(Frame(player.Length), Frame(seconds + stop)) : Frame(player.Length);
        int variant = player.Voice.IsHeld ? 0 : (int)((chance.Next() + 1) * Variants / 2) % Variants;
        var key = (player, (int)Math.Round(1200 * Math.Log2(pitch)), frames, force, variant);
        if (played.TryGetValue(key, out float[]? sound)) return sound;
        return played[key] = Make(player, pitch, frames, force, variant);
    }

    static float[] Make(Player player, double pitch, int frames, int force, int variant)
    {
        double bright = Math.Clamp(player.Bright + .12 * force + .04 * (variant - 1), 0, 1);
        if (player.IsDrum) return Drummed(player, (int)pitch, bright, variant);
        double seconds = player.Voice.IsHeld ? frames / (double)Mixer.Rate : player.Length;
        float[] sound = player.Voice.Play(new(pitch * Math.Pow(2, player.Octave), seconds) { Bright = bright, Says = player.Says, Seed = variant });
        return frames < sound.Length ? Damped(sound, frames) : sound;
    }

    static float[] Drummed(Player player, int stroke, double bright, int variant) => player.Voice.Play(stroke switch
    {
        1 => new(76, .42) { Bright = bright, Seed = variant },
        2 => new(310, .13) { Bright = bright, Seed = variant },
        _ => new(470, .07) { Bright = bright, Seed = variant },
    });

    /// <summary>A hand lies down on the string.</summary>
    static float[] Damped(float[] sound, int frames)
    {
        float[] damped = sound[..frames];
        int hand = Math.Min(frames, Frame(.09));
        for (int i = 0; i < hand; i++)
        {
            float left = i / (float)hand;
            damped[^(i + 1)] *= left * left * (3 - 2 * left);
        }
        return damped;
    }
}
