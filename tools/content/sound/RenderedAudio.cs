using System.Runtime.InteropServices;
using Wemble.Host;

namespace Wemble.ContentBuilder.Sound;

/// <summary>A finished recording of a sound or tune, in the form in which it is kept in the cache and packed for the game.</summary>
/// <param name="PeakReduction">By how many decibels the highest peak was lowered.</param>
/// <param name="LeadingSilence">The seconds at the start in which nothing can be heard.</param>
sealed record RenderedAudio(RecordingForm Form, int Frames, double PeakReduction, double LeadingSilence, byte[] Bytes)
{
    const double MaxUncompressedSeconds = 1;

    /// <summary>
    /// Compresses long stereo sounds, to about a sixteenth of their size. Others are stored as plain samples. PERF: decompressing takes
    /// time, and short sounds are heard at every tap.
    /// </summary>
    /// <param name="peakReduction">By how many decibels the highest peak was lowered.</param>
    public static RenderedAudio From(StereoBuffer buffer, bool isStereo, double peakReduction)
    {
        if (isStereo && buffer.Seconds > MaxUncompressedSeconds) return Compress(buffer, loops: false, peakReduction);

        short[] samples = new short[buffer.Frames * (isStereo ? 2 : 1)];
        for (int i = 0; i < samples.Length; i++)
        {
            // Stereo samples alternate between left and right. In a mono sound, both sides are the same.
            float sample;
            if (!isStereo) sample = buffer.Left[i];
            else if (i % 2 == 0) sample = buffer.Left[i / 2];
            else sample = buffer.Right[i / 2];
            samples[i] = (short)Math.Round(Math.Clamp(sample, -1, 1) * 32767);
        }
        var form = isStereo ? RecordingForm.Stereo : RecordingForm.Mono;
        return new(form, buffer.Frames, peakReduction, buffer.LeadingSilence, MemoryMarshal.AsBytes(samples.AsSpan()).ToArray());
    }

    public static RenderedAudio Compress(StereoBuffer buffer, bool loops, double peakReduction) =>
        new(RecordingForm.Compressed, buffer.Frames, peakReduction, buffer.LeadingSilence, TapeWriter.Write(buffer, loops));

    /// <summary>Writes the recordings in the format of the cache.</summary>
    public static byte[] Write(IEnumerable<RenderedAudio> recordings)
    {
        var bytes = new MemoryStream();
        var writer = new BinaryWriter(bytes);
        foreach (var recording in recordings)
        {
            writer.Write((byte)recording.Form);
            writer.Write(recording.Frames);
            writer.Write(recording.PeakReduction);
            writer.Write(recording.LeadingSilence);
            writer.Write(recording.Bytes.Length);
            writer.Write(recording.Bytes);
        }
        return bytes.ToArray();
    }

    /// <summary>Reads what <see cref="Write"/> has written.</summary>
    public static List<RenderedAudio> Read(byte[] bytes)
    {
        var recordings = new List<RenderedAudio>();
        var reader = new BinaryReader(new MemoryStream(bytes));
        while (reader.BaseStream.Position < bytes.Length)
        {
            var form = (RecordingForm)reader.ReadByte();
            int frames = reader.ReadInt32();
            double peakReduction = reader.ReadDouble();
            double leadingSilence = reader.ReadDouble();
            int length = reader.ReadInt32();
            recordings.Add(new(form, frames, peakReduction, leadingSilence, reader.ReadBytes(length)));
        }
        return recordings;
    }
}
