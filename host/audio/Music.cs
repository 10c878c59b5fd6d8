namespace Wemble.Host;

/// <summary>The tunes of a run, one player each. Switched off, they go on unheard.</summary>
public sealed class Music
{
    readonly Run run;
    readonly AudioContent content;
    readonly Mixer mixer;
    readonly Dictionary<string, Tune> tunes = [];

    public Music(Run run)
    {
        this.run = run;
        content = run.Get<AudioContent>();
        mixer = run.Get<Mixer>();
        run.Draw += PassOn;
    }

    public bool On { get; set; } = true;

    /// <summary>Something else has the player's ear for a while; his own choice stays as it is.</summary>
    public bool IsHushed { get; set; }

    public Tune Of(string name)
    {
        if (tunes.TryGetValue(name, out var tune)) return tune;
        if (!content.Table.Tunes.TryGetValue(name, out double seconds)) run.Note($"There is no tune '{name}'.");
        return tunes[name] = new(name, seconds, run.Clock);
    }

    /// <summary>The clock alone decides where a tune stands and how loud it is; the mixer learns of it here.</summary>
    void PassOn()
    {
        if (!mixer.IsHeard) return;
        foreach (var tune in tunes.Values) tune.PassOn(mixer, content, On && !IsHushed);
    }
}
