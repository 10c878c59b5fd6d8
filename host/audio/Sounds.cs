namespace Wemble.Host;

/// <summary>Plays effects by name.</summary>
public sealed class Sounds(Run run)
{
    readonly AudioContent content = run.Get<AudioContent>();
    readonly Mixer mixer = run.Get<Mixer>();
    readonly Dictionary<string, Ladder?> ladders = [];
    bool on = true;

    /// <summary>Off: what sounds falls silent, and nothing new is heard.</summary>
    public bool On
    {
        get => on;
        set
        {
            if (on == value) return;
            on = value;
            if (on) return;
            mixer.SilenceEffects();
            run.Get<Music>().EndSong();
        }
    }

    /// <summary>Tells the name of each sound that is heard, with or without a device.</summary>
    public event Action<string> Played = _ => { };

    /// <param name="rise">A step of its scale, counted from 1, at most the last; a sound that climbs by itself takes no notice.</param>
    public void Play(string name, int rise = 1, float volume = 1)
    {
        if (!on || LadderOf(name) is not { } ladder || ladder.Next(run.Clock.Real, rise, out double wait) is not { } recording) return;
        Played(name);
        var track = mixer.IsHeard ? content.TrackOf(name, recording, (int)(wait * Mixer.Rate)) : null;
        if (content.Table.Sounds[name].IsSong) run.Get<Music>().MakeWay(track, recording.Seconds);
        if (track == null) return;
        track.Gain = volume;
        mixer.Add(track);
    }

    Ladder? LadderOf(string name)
    {
        if (ladders.TryGetValue(name, out var ladder)) return ladder;
        if (content.Table.Sounds.TryGetValue(name, out var sound)) ladder = new(sound);
        else run.Note($"There is no sound '{name}'.");
        return ladders[name] = ladder;
    }
}
