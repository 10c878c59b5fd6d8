using Wemble.Host;

namespace Wemble.ContentBuilder.Sound;

/// <summary>
/// Adds reverb to a sound, as if it were played in a room. Eight delay lines repeat the sound as echoes and feed each other. Each echo is
/// weaker and duller than the last.
/// </summary>
sealed class Reverb
{
    const int LineCount = 8;

    /// <summary>Tones below this get no reverb. They would rumble.</summary>
    const double RumbleHertz = 170;

    /// <summary>
    /// In frames. No length is a multiple of another one, so that the echoes of different lines rarely come at the same moment.
    /// </summary>
    static readonly int[] delayLengths = [1031, 1327, 1523, 1871, 2053, 2297, 2539, 2797];
    static readonly int[] diffuserLengths = [142, 379, 107, 277];

    readonly float[][] delayLines = new float[LineCount][];
    readonly int[] positions = new int[LineCount];

    /// <summary>The part of its strength that an echo keeps when it has gone through a line.</summary>
    readonly float[] decays = new float[LineCount];

    /// <summary>The last output of each line without its high tones.</summary>
    readonly float[] dulled = new float[LineCount];
    readonly float dullness;

    readonly float[][] leftDiffusers, rightDiffusers;
    ToneFilter leftRumbleFilter = new(), rightRumbleFilter = new();

    /// <param name="size">0 sounds like a small room, 1 like a hall.</param>
    public Reverb(double size)
    {
        Seconds = .35 + 2 * size;
        dullness = (float)(.45 - .15 * size);  // in a large room, echoes stay brighter
        for (int i = 0; i < LineCount; i++)
        {
            int frames = (int)(delayLengths[i] * (.7 + .6 * size));  // in a large room, echoes come later
            delayLines[i] = new float[frames];
            decays[i] = (float)StrengthAfter(frames);
        }
        // The diffusers spread a short knock over time, so that its echoes don't rattle.
        leftDiffusers = diffuserLengths.Select(length => new float[length]).ToArray();
        // The lengths on the right side differ a little, so that the reverb isn't the same on both sides.
        rightDiffusers = diffuserLengths.Select(length => new float[length + 11]).ToArray();
        leftRumbleFilter.SetFrequency(RumbleHertz, sharpness: .7);
        rightRumbleFilter.SetFrequency(RumbleHertz, sharpness: .7);
    }

    /// <summary>How long the reverb of a sound can be heard.</summary>
    public double Seconds { get; }

    /// <summary>
    /// The part of its strength that an echo still has after this time. At the end of the reverb, after <see cref="Seconds"/>, that is a
    /// thousandth.
    /// </summary>
    double StrengthAfter(int frames) => Math.Pow(10, -3 * frames / (Seconds * Mixer.Rate));

    /// <summary>Adds the reverb of the input to the output.</summary>
    /// <param name="loops">Whether the sound is played in a loop. The reverb of its end is then heard at its start.</param>
    public void AddTo(StereoBuffer output, StereoBuffer input, double gain, bool loops = false)
    {
        // The first round only fills the delay lines with the end of the sound.
        if (loops) Process(input, null, 0);
        Process(input, output, (float)gain);
    }

    /// <summary>Sends the input through the delay lines, and adds their echoes to the output, if there is one.</summary>
    void Process(StereoBuffer input, StereoBuffer? output, float gain)
    {
        Span<float> echoes = stackalloc float[LineCount];
        for (int i = 0; i < input.Frames; i++)
        {
            float left = Diffuse(leftDiffusers, leftRumbleFilter.HighPass(input.Left[i]), i);
            float right = Diffuse(rightDiffusers, rightRumbleFilter.HighPass(input.Right[i]), i);

            // What comes out of each line is an echo of an earlier sound. It has become duller and weaker.
            float sum = 0;
            for (int n = 0; n < LineCount; n++)
            {
                dulled[n] += (delayLines[n][positions[n]] - dulled[n]) * (1 - dullness);
                echoes[n] = dulled[n] * decays[n];
                sum += echoes[n];
            }

            // Each line gets its own echo again, mixed with those of all lines, and the new sound of one side. With 2 / LineCount, the
            // echoes together stay as loud as they were.
            float mixed = sum * (2f / LineCount);
            for (int n = 0; n < LineCount; n++)
            {
                float newSound = n % 2 == 0 ? left : right;
                delayLines[n][positions[n]] = echoes[n] - mixed + newSound;
                positions[n]++;
                if (positions[n] == delayLines[n].Length) positions[n] = 0;
            }

            if (output == null) continue;
            // Each side gets the echoes of other lines. If both had the same, the reverb would seem to come from one point.
            output.Left[i] += gain * (echoes[0] - echoes[2] + echoes[4] + .4f * echoes[7]);
            output.Right[i] += gain * (echoes[1] - echoes[3] + echoes[5] + .4f * echoes[6]);
        }
    }

    /// <summary>
    /// Spreads short knocks over time, because their echoes would rattle otherwise. For that, the sound goes through a row of filters, each
    /// of which repeats it quieter and quieter.
    /// </summary>
    /// <param name="diffusers">The delay line of each filter: the last samples that it has stored.</param>
    static float Diffuse(float[][] diffusers, float sample, int time)
    {
        const float Feedback = .6f;  // how strong each repetition is, compared with the one before
        foreach (float[] delayLine in diffusers)
        {
            int position = time % delayLine.Length;
            float delayed = delayLine[position];
            // The usual formula of an all-pass filter, which lets all tones pass with the same strength.
            float stored = sample + Feedback * delayed;
            sample = delayed - Feedback * stored;
            delayLine[position] = stored;
        }
        return sample;
    }
}
