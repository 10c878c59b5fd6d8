namespace Wemble.Host;

/// <summary>The built form of all bursts.</summary>
static class BurstFile
{
    public const string Name = "bursts";

    public static byte[] Write(IReadOnlyDictionary<string, BurstParticle[]> bursts)
    {
        using var stream = new MemoryStream();
        using var to = new BinaryWriter(stream);
        to.Write(bursts.Count);
        foreach (var (name, grains) in bursts)
        {
            to.Write(name);
            to.Write(grains.Length);
            foreach (var grain in grains) Write(to, grain);
        }
        to.Flush();
        return stream.ToArray();
    }

    public static Dictionary<string, BurstParticle[]> Read(byte[] bytes)
    {
        using var from = new BinaryReader(new MemoryStream(bytes));
        var bursts = new Dictionary<string, BurstParticle[]>();
        for (int i = from.ReadInt32(); i > 0; i--)
        {
            string name = from.ReadString();
            var grains = new BurstParticle[from.ReadInt32()];
            for (int g = 0; g < grains.Length; g++) grains[g] = ReadGrain(from);
            bursts[name] = grains;
        }
        return bursts;
    }

    static void Write(BinaryWriter to, BurstParticle grain)
    {
        to.Write(grain.Picture);
        to.Write(grain.Count);
        to.Write(grain.Glows);
        foreach (var span in (ParticleRange[])[grain.Life, grain.Speed, grain.StartDistance, grain.Spin, grain.Flips, grain.SwayWidth, grain.Scale])
        {
            to.Write(span.Min);
            to.Write(span.Max);
        }
        foreach (float number in (float[])[grain.Direction, grain.Spread, grain.BirthSeconds, grain.Gravity, grain.Drag]) to.Write(number);
        to.WriteNumbers(grain.Size);
        to.WriteNumbers(grain.Alpha);
        to.WriteNumbers(grain.Tints);
    }

    static BurstParticle ReadGrain(BinaryReader from) => new()
    {
        Picture = from.ReadString(),
        Count = from.ReadInt32(),
        Glows = from.ReadBoolean(),
        Life = ReadSpan(from),
        Speed = ReadSpan(from),
        StartDistance = ReadSpan(from),
        Spin = ReadSpan(from),
        Flips = ReadSpan(from),
        SwayWidth = ReadSpan(from),
        Scale = ReadSpan(from),
        Direction = from.ReadSingle(),
        Spread = from.ReadSingle(),
        BirthSeconds = from.ReadSingle(),
        Gravity = from.ReadSingle(),
        Drag = from.ReadSingle(),
        Size = from.ReadNumbers<float>(),
        Alpha = from.ReadNumbers<float>(),
        Tints = from.ReadNumbers<uint>(),
    };

    static ParticleRange ReadSpan(BinaryReader from) => new(from.ReadSingle(), from.ReadSingle());
}
