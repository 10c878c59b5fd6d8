/*
 * Turns the particle kinds of all bursts into one byte array and back. Write stores the number of
 * bursts, then the name, the number of kinds and the kinds of each. Read follows the same sequence
 * for BurstLibrary. The bytes hold no field names or markers, so both sides must agree on the
 * order and type of every value.
 */
namespace Wemble.Host;

/// <summary>Writes and reads the built file that contains all bursts.</summary>
static class BurstFile
{
    public const string Name = "bursts";

    /// <summary>
    /// An empty dictionary gives four bytes, a count of 0, which Read turns back into an empty
    /// dictionary.
    /// </summary>
    public static byte[] Write(IReadOnlyDictionary<string, ParticleKind[]> bursts)
    {
        using var stream = new MemoryStream();
        using var writer = new BinaryWriter(stream);
        writer.Write(bursts.Count);
        foreach (var (name, kinds) in bursts)
        {
            writer.Write(name);
            writer.Write(kinds.Length);
            foreach (var kind in kinds) Write(writer, kind);
        }
        writer.Flush();
        return stream.ToArray();
    }

    public static Dictionary<string, ParticleKind[]> Read(byte[] bytes)
    {
        using var reader = new BinaryReader(new MemoryStream(bytes));
        var bursts = new Dictionary<string, ParticleKind[]>();
        int burstCount = reader.ReadInt32();
        for (int i = 0; i < burstCount; i++)
        {
            string name = reader.ReadString();
            var kinds = new ParticleKind[reader.ReadInt32()];
            for (int k = 0; k < kinds.Length; k++) kinds[k] = ReadParticleKind(reader);
            // If a name occurs twice, the later kinds replace the earlier ones, where Add would
            // throw.
            bursts[name] = kinds;
        }
        return bursts;
    }

    static void Write(BinaryWriter writer, ParticleKind kind)
    {
        writer.Write(kind.Picture);
        writer.Write(kind.Count);
        writer.Write(kind.Glows);
        // Seven ranges of two floats take 56 bytes. If two were swapped here but not in
        // ReadParticleKind, they would be read without an error, into the wrong properties.
        ParticleRange[] ranges = [kind.Life, kind.Speed, kind.StartDistance, kind.Spin, kind.Flips, kind.SwayWidth, kind.Scale];
        foreach (var range in ranges)
        {
            writer.Write(range.Min);
            writer.Write(range.Max);
        }
        writer.Write(kind.Direction);
        writer.Write(kind.Spread);
        writer.Write(kind.BirthSeconds);
        writer.Write(kind.Gravity);
        writer.Write(kind.Drag);
        writer.WriteNumbers(kind.SizeCurve);
        writer.WriteNumbers(kind.AlphaCurve);
        writer.WriteNumbers(kind.Tints);
    }

    /// <summary>
    /// Initialisers run from top to bottom, so reordering these lines changes which bytes each
    /// property gets.
    /// </summary>
    static ParticleKind ReadParticleKind(BinaryReader reader) => new()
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
        SizeCurve = reader.ReadNumbers<float>(),
        AlphaCurve = reader.ReadNumbers<float>(),
        Tints = reader.ReadNumbers<uint>(),
    };

    /// <summary>
    /// Arguments are evaluated from left to right, so the first float becomes Min.
    /// </summary>
    static ParticleRange ReadRange(BinaryReader reader) => new(reader.ReadSingle(), reader.ReadSingle());
}
