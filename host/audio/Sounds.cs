namespace Wemble.Host;

/// <summary>Plays sound effects by name.</summary>
public sealed class Sounds(Run run)
{
    readonly AudioContent content = run.Get<AudioContent>();
    readonly Mixer mixer = run.Get<Mixer>();
    readonly Dictionary<string, RecordingChooser?> choosers = [];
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
            mixer.EndEffects();
            run.Get<Music>().EndSong();
        }
    }

    /// <summary>Raised with the name of each sound that is played, also without a sound device.</summary>
    public event Action<string> Played = _ => { };

    /// <param name="pitch">Which pitch of the sound to play. 1 is the lowest. Sounds that choose their own pitch ignore it.</param>
    public void Play(string name, int pitch = 1, float volume = 1)
    {
        if (!on) return;
        var chooser = ChooserFor(name);
        if (chooser == null) return;
        // If a sound is called again very soon, it waits for its turn. If too many calls are waiting already, it isn't played.
        var choice = chooser.Next(run.Clock.Real, pitch, out double wait);
        if (choice is not { } recording) return;

        Played(name);
        int silentFrames = (int)(wait * Mixer.Rate);
        var track = mixer.IsMixing ? content.MakeTrack(name, recording, silentFrames) : null;
        // Songs are short melodies. The music fades out for them, even if there is no sound device.
        if (content.Table.Sounds[name].IsSong) run.Get<Music>().FadeOutForSong(track, recording.Seconds);
        if (track == null) return;
        track.Gain = volume;
        mixer.Add(track);
    }

    RecordingChooser? ChooserFor(string name)
    {
        if (choosers.TryGetValue(name, out var chooser)) return chooser;
        if (content.Table.Sounds.TryGetValue(name, out var sound)) chooser = new(sound);
        else run.Note($"There is no sound '{name}'.");
        choosers[name] = chooser;
        return chooser;
    }
}
