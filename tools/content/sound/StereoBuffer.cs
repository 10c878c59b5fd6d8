using System.Numerics;
using Wemble.Host;

namespace Wemble.ContentBuilder.Sound;

/// <summary>The samples of a sound for the left and the right loudspeaker. A frame is one sample for each of them.</summary>
sealed class StereoBuffer(int frames)
{
    public float[] Left { get; private set; } = new float[frames];
    public float[] Right { get; private set; } = new float[frames];
    public int Frames => Left.Length;
    public double Seconds => Frames / (double)Mixer.Rate;

    /// <summary>The seconds at the start in which nothing can be heard.</summary>
    public double LeadingSilence
    {
        get
        {
            double audible = Loudness.Peak(this) * .015;
            int frame = 0;
            while (frame < Frames && Math.Abs(Left[frame]) < audible && Math.Abs(Right[frame]) < audible) frame++;
            return frame / (double)Mixer.Rate;
        }
    }

    /// <summary>Mixes a sound into this one.</summary>
    /// <param name="start">The frame at which the sound begins.</param>
    /// <param name="pan">From -1, left, to 1, right. At 0, both sides get the sound at its full strength.</param>
    /// <param name="loops">Whether the part of the sound that runs past this buffer's end continues at its start.</param>
    public void Add(ReadOnlySpan<float> sound, int start, double gain, double pan, bool loops = false)
    {
        // With sine and cosine, the sound is equally loud wherever it is placed. The root of 2 makes both gains full in the middle.
        double angle = (pan + 1) * Math.PI / 4;
        float leftGain = (float)(gain * Math.Sqrt(2) * Math.Cos(angle));
        float rightGain = (float)(gain * Math.Sqrt(2) * Math.Sin(angle));
        while (sound.Length > 0)
        {
            if (loops) start = (start % Frames + Frames) % Frames;  // the start may be negative
            int count = Math.Min(sound.Length, Frames - start);
            if (count <= 0) return;
            AddScaled(sound[..count], Left.AsSpan(start, count), leftGain);
            AddScaled(sound[..count], Right.AsSpan(start, count), rightGain);
            if (!loops) return;
            sound = sound[count..];
            start += count;
        }
    }

    public void Add(StereoBuffer other)
    {
        AddScaled(other.Left, Left, 1);
        AddScaled(other.Right, Right, 1);
    }

    /// <summary>Adds the samples, multiplied with the gain, to the target. Works on several samples at once, which is faster.</summary>
    static void AddScaled(ReadOnlySpan<float> samples, Span<float> target, float gain)
    {
        int i = 0;
        for (; i <= samples.Length - Vector<float>.Count; i += Vector<float>.Count)
            (new Vector<float>(target[i..]) + new Vector<float>(samples[i..]) * gain).CopyTo(target[i..]);
        for (; i < samples.Length; i++) target[i] += samples[i] * gain;
    }

    public void Amplify(double gain)
    {
        foreach (ref float sample in Left.AsSpan()) sample *= (float)gain;
        foreach (ref float sample in Right.AsSpan()) sample *= (float)gain;
    }

    public StereoBuffer Copy()
    {
        var copy = new StereoBuffer(Frames);
        copy.Add(this);
        return copy;
    }

    /// <summary>Removes the silence at the end.</summary>
    public void TrimEnd()
    {
        const float audible = .0006f;
        int last = Frames - 1;
        while (last > 0 && Math.Abs(Left[last]) < audible && Math.Abs(Right[last]) < audible) last--;
        Left = Left[..(last + 1)];
        Right = Right[..(last + 1)];
        FadeOut(.008);  // a sudden end would click
    }

    void FadeOut(double seconds)
    {
        int frames = Math.Min(Frames, (int)(seconds * Mixer.Rate));
        for (int i = 0; i < frames; i++)
        {
            Left[^(i + 1)] *= i / (float)frames;
            Right[^(i + 1)] *= i / (float)frames;
        }
    }
}
