using Wemble.Host;

namespace Wemble.ContentBuilder.Sound;

/// <summary>
/// The room around a sound: eight echoes that feed each other, each a little duller than the last. Size 0 is a chamber, 1 a hall.
/// </summary>
sealed class Room
{
    const int Lines = 8;
    static readonly int[] lengths = [1031, 1327, 1523, 1871, 2053, 2297, 2539, 2797];
    static readonly int[] softeners = [142, 379, 107, 277];

    readonly float[][] lines = new float[Lines][], left, right;
    readonly int[] places = new int[Lines];
    readonly float[] kept = new float[Lines], dull = new float[Lines];
    readonly float softness;
    ToneFilter rumbleLeft = new(), rumbleRight = new();

    public Room(double size)
    {
        Seconds = .35 + 2 * size;
        softness = (float)(.45 - .15 * size);
        for (int i = 0; i < Lines; i++)
        {
            int length = (int)(lengths[i] * (.7 + .6 * size));
            lines[i] = new float[length];
            kept[i] = (float)Math.Pow(10, -3 * length / (Seconds * Mixer.Rate));
        }
        left = softeners.Select(n => new float[n]).ToArray();
        right = softeners.Select(n => new float[n + 11]).ToArray();
        rumbleLeft.SetFrequency(170, .7);
        rumbleRight.SetFrequency(170, .7);
    }

    /// <summary>Until it is silent again.</summary>
    public double Seconds { get; }

    /// <summary>Adds the room's answer. A ring is sent round twice and the second round kept, so its end leads into its start.</summary>
    public void Answer(StereoBuffer sent, StereoBuffer to, double gain, bool isRing = false)
    {
        if (isRing) Pass(sent, null, 0);
        Pass(sent, to, (float)gain);
    }

    void Pass(StereoBuffer sent, StereoBuffer? to, float gain)
    {
        Span<float> outs = stackalloc float[Lines];
        for (int i = 0; i < sent.Frames; i++)
        {
            float l = Scatter(left, rumbleLeft.HighPass(sent.Left[i]), i), r = Scatter(right, rumbleRight.HighPass(sent.Right[i]), i);
            float sum = 0;
            for (int n = 0; n < Lines; n++)
            {
                dull[n] += (lines[n][places[n]] - dull[n]) * (1 - softness);
                outs[n] = dull[n] * kept[n];
                sum += outs[n];
            }
            sum *= 2f / Lines;
            for (int n = 0; n < Lines; n++)
            {
                lines[n][places[n]] = outs[n] - sum + (n % 2 == 0 ? l : r);
                if (++places[n] == lines[n].Length) places[n] = 0;
            }
            if (to == null) continue;
            to.Left[i] += gain * (outs[0] - outs[2] + outs[4] + .4f * outs[7]);
            to.Right[i] += gain * (outs[1] - outs[3] + outs[5] + .4f * outs[6]);
        }
    }

    /// <summary>Smears a knock, so that its echoes do not rattle.</summary>
    static float Scatter(float[][] softeners, float x, int time)
    {
        foreach (float[] line in softeners)
        {
            int at = time % line.Length;
            float back = line[at], into = x + .6f * back;
            line[at] = into;
            x = back - .6f * into;
        }
        return x;
    }
}
