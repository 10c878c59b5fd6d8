using System.Runtime.InteropServices;
using Wemble.Host;

namespace Wemble.ContentBuilder.Sound;

/// <summary>A finished recording, as it is kept between builds and packed for the game.</summary>
/// <param name="Bent">Decibels taken from its highest peak.</param>
/// <param name="Silence">Seconds until something can be heard.</param>
sealed record Take(RecordingForm Form, int Frames, double Bent, double Silence, byte[] Bytes)
{
    /// <summary>
    /// What lasts longer is packed: it takes a fourteenth of the room. PERF: unpacking takes time, so what sounds at every tap lies plain.
    /// </summary>
    const double LongestPlain = 1;

    public static Take Of(StereoBuffer sheet, bool isStereo, double bent) =>
        isStereo && sheet.Seconds > LongestPlain ? Packed(sheet, isRing: false, bent) : Plain(sheet, isStereo, bent);

    static Take Plain(StereoBuffer sheet, bool isStereo, double bent)
    {
        short[] samples = new short[sheet.Frames * (isStereo ? 2 : 1)];
        for (int i = 0; i < samples.Length; i++)
        {
            float sample = isStereo ? (i % 2 == 0 ? sheet.Left : sheet.Right)[i / 2] : sheet.Left[i];
            samples[i] = (short)Math.Round(Math.Clamp(sample, -1, 1) * 32767);
        }
        return new(isStereo ? RecordingForm.Stereo : RecordingForm.Mono, sheet.Frames, bent, sheet.SilentSeconds, MemoryMarshal.AsBytes(samples.AsSpan()).ToArray());
    }

    public static Take Packed(StereoBuffer sheet, bool isRing, double bent) =>
        new(RecordingForm.Packed, sheet.Frames, bent, sheet.SilentSeconds, TapeWriter.Write(sheet, isRing));

    public static byte[] Write(IEnumerable<Take> takes)
    {
        var bytes = new MemoryStream();
        var writer = new BinaryWriter(bytes);
        foreach (var take in takes)
        {
            writer.Write((byte)take.Form);
            writer.Write(take.Frames);
            writer.Write(take.Bent);
            writer.Write(take.Silence);
            writer.Write(take.Bytes.Length);
            writer.Write(take.Bytes);
        }
        return bytes.ToArray();
    }

    public static List<Take> Read(byte[] bytes)
    {
        var takes = new List<Take>();
        var reader = new BinaryReader(new MemoryStream(bytes));
        while (reader.BaseStream.Position < bytes.Length)
            takes.Add(new((RecordingForm)reader.ReadByte(), reader.ReadInt32(), reader.ReadDouble(), reader.ReadDouble(), reader.ReadBytes(reader.ReadInt32())));
        return takes;
    }
}
