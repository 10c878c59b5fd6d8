namespace Wemble.Host;

/// <summary>All bursts by name. Their file is read when the first one is needed.</summary>
sealed class BurstLibrary(Run run)
{
    readonly Dictionary<string, BurstData> known = [];

    /// <summary>The kinds of particles of each burst in the file. Null until it is read.</summary>
    Dictionary<string, ParticleKind[]>? kindsByBurst;

    /// <summary>Returns a burst. If there is none with this name, that is logged, and an empty burst is returned.</summary>
    public BurstData Of(string name)
    {
        if (known.TryGetValue(name, out var burst)) return burst;
        kindsByBurst ??= ReadFile();
        if (!kindsByBurst.TryGetValue(name, out var kinds)) run.Note($"There is no burst '{name}'.");
        burst = new(kinds ?? []);
        known[name] = burst;
        return burst;
    }

    Dictionary<string, ParticleKind[]> ReadFile()
    {
        byte[]? bytes = run.Get<Assets>().Load<byte[]>(BurstFile.Name);
        return bytes == null ? [] : BurstFile.Read(bytes);
    }
}

/// <summary>What all bursts of one name share.</summary>
sealed class BurstData(ParticleKind[] kinds)
{
    public ParticleKind[] Kinds => kinds;

    /// <summary>Seconds until the last particle has disappeared.</summary>
    public double Length { get; } = kinds.Length == 0 ? 0 : kinds.Max(kind => kind.Length);

    /// <summary>The picture of each kind. Null until the burst is first drawn.</summary>
    public Picture[]? Pictures { get; set; }
}
