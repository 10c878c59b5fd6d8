using System.Numerics;
using Wemble.Host;

namespace Wemble.ContentBuilder.Sound;

/// <summary>Samples in two channels that things are laid on.</summary>
sealed class StereoBuffer(int frames)
{
    public float[] Left { get; private set; } = new float[frames];
    public float[] Right { get; private set; } = new float[frames];
    public int Frames => Left.Length;
    public double Seconds => Frames / (double)Mixer.Rate;

    /// <summary>Until something can be heard.</summary>
    public double SilentSeconds
    {
        get
        {
            double heard = Loudness.Peak(this) * .015;
            int frame = 0;
            while (frame < Frames && Math.Abs(Left[frame]) < heard && Math.Abs(Right[frame]) < heard) frame++;
            return frame / (double)Mixer.Rate;
        }
    }

    /// <param name="pan">-1 left, 1 right; in the middle both sides carry it whole.</param>
    /// <param name="isRing">What runs past the end goes on at the start.</param>
    public void Lay(ReadOnlySpan<float> sound, int at, double gain, double pan, bool isRing = false)
    {
        double angle = (pan + 1) * Math.PI / 4;
        float left = (float)(gain * Math.Sqrt(2) * Math.Cos(angle)), right = (float)(gain * Math.Sqrt(2) * Math.Sin(angle));
        while (sound.Length > 0)
        {
            if (isRing) at = (at % Frames + Frames) % Frames;
            int count = Math.Min(sound.Length, Frames - at);
            if (count <= 0) return;
            AddScaled(sound[..count], Left.AsSpan(at, count), left);
            AddScaled(sound[..count], Right.AsSpan(at, count), right);
            sound = sound[count..];
            at += count;
            if (!isRing) return;
        }
    }

    static void AddScaled(ReadOnlySpan<float> from, Span<float> to, float gain)
    {
        int i = 0;
        for (; i <= from.Length - Vector<float>.Count; i += Vector<float>.Count)
            (new Vector<float>(to[i..]) + new Vector<float>(from[i..]) * gain).CopyTo(to[i..]);
        for (; i < from.Length; i++) to[i] += from[i] * gain;
    }

    public void Scale(double gain)
    {
        foreach (ref float x in Left.AsSpan()) x *= (float)gain;
        foreach (ref float x in Right.AsSpan()) x *= (float)gain;
    }

    public void Lay(StereoBuffer other)
    {
        AddScaled(other.Left, Left, 1);
        AddScaled(other.Right, Right, 1);
    }

    public StereoBuffer Copy()
    {
        var copy = new StereoBuffer(Frames);
        copy.Lay(this);
        return copy;
    }

    /// <summary>Nothing is kept after the last moment that can be heard.</summary>
    public void CutSilence()
    {
        const float heard = .0006f;
        int last = Frames - 1;
        while (last > 0 && Math.Abs(Left[last]) < heard && Math.Abs(Right[last]) < heard) last--;
        Left = Left[..(last + 1)];
        Right = Right[..(last + 1)];
        FadeOut(.008);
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
