namespace Wemble.Host;

/// <summary>All bursts of the run by name.</summary>
sealed class BurstLibrary(Run run)
{
    readonly Dictionary<string, BurstData> all = [];
    Dictionary<string, BurstParticle[]>? grains;

    public BurstData Of(string name)
    {
        if (all.TryGetValue(name, out var known)) return known;
        grains ??= run.Get<Assets>().Load<byte[]>(BurstFile.Name) is { } bytes ? BurstFile.Read(bytes) : [];
        if (!grains.TryGetValue(name, out var own)) run.Note($"There is no burst '{name}'.");
        return all[name] = new(own ?? []);
    }
}

sealed class BurstData(BurstParticle[] grains)
{
    public BurstParticle[] Particles => grains;
    public double Length { get; } = grains.Length == 0 ? 0 : grains.Max(g => g.Length);
    public Picture[]? Pictures { get; set; }
}
