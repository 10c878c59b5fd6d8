/*
 * Turns the sound table into bytes and back. The format has no field names or record lengths, so
 * Read and Write must handle the same fields in the same order and with the same types. A version
 * number comes first, then the counted sounds, each directly followed by its recordings, then the
 * counted tunes.
 */
namespace Wemble.Host;

/// <summary>The names, lengths and settings of all sounds and tunes. The content builder writes this table.</summary>
public sealed class AudioTable
{
    /// <summary>
    /// Raise this when the layout changes: Read rejects any other number, because it would
    /// otherwise take old bytes for the wrong fields.
    /// </summary>
    const int Version = 2;

    public Dictionary<string, SoundEntry> Sounds { get; } = [];

    /// <summary>The length of each tune in seconds. After that it begins again.</summary>
    public Dictionary<string, double> Tunes { get; } = [];

    /// <summary>
    /// Bytes that end too early make the reader throw an EndOfStreamException, so no half-filled
    /// table is returned. If a name occurs twice, the later entry replaces the earlier one.
    /// </summary>
    public static AudioTable Read(byte[] bytes)
    {
        using var reader = new BinaryReader(new MemoryStream(bytes));
        var table = new AudioTable();
        if (reader.ReadInt32() != Version)
            throw new InvalidDataException("The sounds were packed for another version of the game. Build the content again.");
        int soundCount = reader.ReadInt32();
        for (int i = 0; i < soundCount; i++)
        {
            var sound = ReadSound(reader);
            table.Sounds[sound.Name] = sound;
        }
        int tuneCount = reader.ReadInt32();
        for (int i = 0; i < tuneCount; i++)
        {
            string name = reader.ReadString();
            double seconds = reader.ReadDouble();
            table.Tunes[name] = seconds;
        }
        return table;
    }

    static SoundEntry ReadSound(BinaryReader reader)
    {
        string name = reader.ReadString();
        int pitchCount = reader.ReadInt32();
        int takesPerPitch = reader.ReadInt32();
        double riseSeconds = reader.ReadDouble();
        double gap = reader.ReadDouble();
        int maxWaitingCalls = reader.ReadInt32();
        bool isSong = reader.ReadBoolean();
        // The number of recordings isn't stored but follows from the two counts: 3 pitches with 2
        // takes each give 6 recordings, which take 13 bytes each.
        var recordings = new Recording[pitchCount * takesPerPitch];
        for (int i = 0; i < recordings.Length; i++)
        {
            // Arguments are evaluated in the order written here, which has to stay the order of
            // the values in the file.
            recordings[i] = new(
                Offset: reader.ReadInt32(), Bytes: reader.ReadInt32(), Frames: reader.ReadInt32(), Form: (RecordingForm)reader.ReadByte());
        }
        return new(name)
        {
            PitchCount = pitchCount,
            TakesPerPitch = takesPerPitch,
            RiseSeconds = riseSeconds,
            Gap = gap,
            MaxWaitingCalls = maxWaitingCalls,
            IsSong = isSong,
            Recordings = recordings,
        };
    }

    public byte[] Write()
    {
        var bytes = new MemoryStream();
        var writer = new BinaryWriter(bytes);
        writer.Write(Version);
        writer.Write(Sounds.Count);
        // Sorted, so that the same sounds always give the same file.
        foreach (var sound in Sounds.Values.OrderBy(s => s.Name, StringComparer.Ordinal)) Write(writer, sound);
        writer.Write(Tunes.Count);
        foreach (var (name, seconds) in Tunes.OrderBy(t => t.Key, StringComparer.Ordinal))
        {
            writer.Write(name);
            writer.Write(seconds);
        }
        // BinaryWriter passes each value straight on to the stream, so the array is complete
        // without a flush.
        return bytes.ToArray();
    }

    static void Write(BinaryWriter writer, SoundEntry sound)
    {
        writer.Write(sound.Name);
        writer.Write(sound.PitchCount);
        writer.Write(sound.TakesPerPitch);
        writer.Write(sound.RiseSeconds);
        writer.Write(sound.Gap);
        writer.Write(sound.MaxWaitingCalls);
        writer.Write(sound.IsSong);
        // No count is written, so there must be exactly PitchCount * TakesPerPitch recordings.
        // With more or fewer, Read would misread everything after them.
        foreach (var recording in sound.Recordings)
        {
            writer.Write(recording.Offset);
            writer.Write(recording.Bytes);
            writer.Write(recording.Frames);
            writer.Write((byte)recording.Form);
        }
    }
}
