namespace Wemble.Host;

/// <summary>The built form of all bursts.</summary>
static class BurstFile
{
    public const string Name = "bursts";

    public static byte[] Write(IReadOnlyDictionary<string, BurstGrain[]> bursts)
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

    public static Dictionary<string, BurstGrain[]> Read(byte[] bytes)
    {
        using var from = new BinaryReader(new MemoryStream(bytes));
        var bursts = new Dictionary<string, BurstGrain[]>();
        for (int i = from.ReadInt32(); i > 0; i--)
        {
            string name = from.ReadString();
            var grains = new BurstGrain[from.ReadInt32()];
            for (int g = 0; g < grains.Length; g++) grains[g] = ReadGrain(from);
            bursts[name] = grains;
        }
        return bursts;
    }

    static void Write(BinaryWriter to, BurstGrain grain)
    {
        to.Write(grain.Picture);
        to.Write(grain.Count);
        to.Write(grain.Glows);
        foreach (var span in (GrainRange[])[grain.Life, grain.Speed, grain.From, grain.Spin, grain.Flips, grain.Sways, grain.Scale])
        {
            to.Write(span.Least);
            to.Write(span.Most);
        }
        foreach (float number in (float[])[grain.Toward, grain.Spread, grain.Over, grain.Fall, grain.Drag]) to.Write(number);
        to.WriteNumbers(grain.Size);
        to.WriteNumbers(grain.Alpha);
        to.WriteNumbers(grain.Tints);
    }

    static BurstGrain ReadGrain(BinaryReader from) => new()
    {
        Picture = from.ReadString(),
        Count = from.ReadInt32(),
        Glows = from.ReadBoolean(),
        Life = ReadSpan(from),
        Speed = ReadSpan(from),
        From = ReadSpan(from),
        Spin = ReadSpan(from),
        Flips = ReadSpan(from),
        Sways = ReadSpan(from),
        Scale = ReadSpan(from),
        Toward = from.ReadSingle(),
        Spread = from.ReadSingle(),
        Over = from.ReadSingle(),
        Fall = from.ReadSingle(),
        Drag = from.ReadSingle(),
        Size = from.ReadNumbers<float>(),
        Alpha = from.ReadNumbers<float>(),
        Tints = from.ReadNumbers<uint>(),
    };

    static GrainRange ReadSpan(BinaryReader from) => new(from.ReadSingle(), from.ReadSingle());
}
