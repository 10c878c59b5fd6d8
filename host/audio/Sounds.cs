namespace Wemble.Host;

/// <summary>Plays effects by name.</summary>
public sealed class Sounds(Run run)
{
    readonly AudioContent content = run.Get<AudioContent>();
    readonly Mixer mixer = run.Get<Mixer>();
    readonly Dictionary<string, Ladder?> ladders = [];
    bool on = true;

    /// <summary>Whether the player has switched the sounds on. Switching them off also ends those that are playing.</summary>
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

    /// <summary>Raised with the name of each sound that is played, also without a sound device.</summary>
    public event Action<string> Played = _ => { };

    /// <param name="rise">Which step of the sound to play, from 1. It is ignored if the sound rises by itself.</param>
    public void Play(string name, int rise = 1, float volume = 1)
    {
        if (!on) return;
        var ladder = LadderOf(name);
        if (ladder == null) return;
        if (ladder.Next(run.Clock.Real, rise, out double wait) is not { } recording) return;  // too soon after the last one

        Played(name);
        var track = mixer.IsHeard ? content.TrackOf(name, recording, (int)(wait * Mixer.Rate)) : null;
        if (content.Table.Sounds[name].IsSong) run.Get<Music>().FadeOutForSong(track, recording.Seconds);
        if (track == null) return;
        track.Gain = volume;
        mixer.Add(track);
    }

    Ladder? LadderOf(string name)
    {
        if (ladders.TryGetValue(name, out var ladder)) return ladder;
        if (content.Table.Sounds.TryGetValue(name, out var sound)) ladder = new(sound);
        else run.Note($"There is no sound '{name}'.");
        ladders[name] = ladder;
        return ladder;
    }
}
