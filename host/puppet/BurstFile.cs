namespace Wemble.Host;

/// <summary>Writes and reads the built file that contains all bursts.</summary>
static class BurstFile
{
    public const string Name = "bursts";

    public static byte[] Write(IReadOnlyDictionary<string, BurstParticle[]> bursts)
    {
        using var stream = new MemoryStream();
        using var writer = new BinaryWriter(stream);
        writer.Write(bursts.Count);
        foreach (var (name, particles) in bursts)
        {
            writer.Write(name);
            writer.Write(particles.Length);
            foreach (var particle in particles) Write(writer, particle);
        }
        writer.Flush();
        return stream.ToArray();
    }

    public static Dictionary<string, BurstParticle[]> Read(byte[] bytes)
    {
        using var reader = new BinaryReader(new MemoryStream(bytes));
        var bursts = new Dictionary<string, BurstParticle[]>();
        int burstCount = reader.ReadInt32();
        for (int i = 0; i < burstCount; i++)
        {
            string name = reader.ReadString();
            var particles = new BurstParticle[reader.ReadInt32()];
            for (int p = 0; p < particles.Length; p++) particles[p] = ReadParticle(reader);
            bursts[name] = particles;
        }
        return bursts;
    }

    static void Write(BinaryWriter writer, BurstParticle particle)
    {
        writer.Write(particle.Picture);
        writer.Write(particle.Count);
        writer.Write(particle.Glows);
        ParticleRange[] ranges =
            [particle.Life, particle.Speed, particle.StartDistance, particle.Spin, particle.Flips, particle.SwayWidth, particle.Scale];
        foreach (var range in ranges)
        {
            writer.Write(range.Min);
            writer.Write(range.Max);
        }
        writer.Write(particle.Direction);
        writer.Write(particle.Spread);
        writer.Write(particle.BirthSeconds);
        writer.Write(particle.Gravity);
        writer.Write(particle.Drag);
        writer.WriteNumbers(particle.Size);
        writer.WriteNumbers(particle.Alpha);
        writer.WriteNumbers(particle.Tints);
    }

    static BurstParticle ReadParticle(BinaryReader reader) => new()
    {
        Picture = reader.ReadString(),
        Count = reader.ReadInt32(),
        Glows = reader.ReadBoolean(),
        Life = ReadRange(reader),
        Speed = ReadRange(reader),
        StartDistance = ReadRange(reader),
        Spin = ReadRange(reader),
        Flips = ReadRange(reader),
        SwayWidth = ReadRange(reader),
        Scale = ReadRange(reader),
        Direction = reader.ReadSingle(),
        Spread = reader.ReadSingle(),
        BirthSeconds = reader.ReadSingle(),
        Gravity = reader.ReadSingle(),
        Drag = reader.ReadSingle(),
        Size = reader.ReadNumbers<float>(),
        Alpha = reader.ReadNumbers<float>(),
        Tints = reader.ReadNumbers<uint>(),
    };

    static ParticleRange ReadRange(BinaryReader reader) => new(reader.ReadSingle(), reader.ReadSingle());
}
