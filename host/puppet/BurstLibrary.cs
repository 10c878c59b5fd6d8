namespace Wemble.Host;

/// <summary>All bursts by name. Their file is read when the first one is needed.</summary>
sealed class BurstLibrary(Run run)
{
    readonly Dictionary<string, BurstData> known = [];
    Dictionary<string, BurstParticle[]>? allParticles;

    /// <summary>Returns a burst. If there is none with this name, that is logged, and an empty burst is returned.</summary>
    public BurstData Of(string name)
    {
        if (known.TryGetValue(name, out var burst)) return burst;
        allParticles ??= ReadFile();
        if (!allParticles.TryGetValue(name, out var particles)) run.Note($"There is no burst '{name}'.");
        burst = new(particles ?? []);
        known[name] = burst;
        return burst;
    }

    Dictionary<string, BurstParticle[]> ReadFile()
    {
        byte[]? bytes = run.Get<Assets>().Load<byte[]>(BurstFile.Name);
        return bytes == null ? [] : BurstFile.Read(bytes);
    }
}

sealed class BurstData(BurstParticle[] particles)
{
    /// <summary>The kinds of particles.</summary>
    public BurstParticle[] Particles => particles;
    public double Length { get; } = particles.Length == 0 ? 0 : particles.Max(p => p.Length);

    /// <summary>The picture of each kind. Null until the burst is first drawn.</summary>
    public Picture[]? Pictures { get; set; }
}
