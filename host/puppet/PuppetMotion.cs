using System.Numerics;

namespace Wemble.Host;

/// <summary>The movements of an animation: a curve for each value of a bone's pose that it changes.</summary>
sealed class PuppetMotion(PuppetCurve[] curves)
{
    public const int FramesPerSecond = 60;

    public PuppetCurve[] Curves { get; } = curves;

    /// <summary>Writes the values at this time into a pose. Values that the animation doesn't change stay as they are.</summary>
    /// <param name="keepsSpecialLooks">
    /// Whether parts keep their picture if it isn't their normal one. A blink, for example, changes open eyes, but must not open eyes that
    /// are closed.
    /// </param>
    public void ApplyTo(double time, float[] pose, bool keepsSpecialLooks = false)
    {
        float frame = (float)(time * FramesPerSecond);
        foreach (ref readonly var curve in Curves.AsSpan())
        {
            int index = curve.Bone * BonePose.ValueCount + (int)curve.ValueKind;
            if (curve.ValueKind != PuppetValue.Look)
            {
                pose[index] = curve.ValueAt(frame);
                continue;
            }
            bool hasNormalLook = pose[index] == 0;
            bool mayChange = hasNormalLook || !keepsSpecialLooks;
            if (mayChange) pose[index] = curve.ValueAtOrBefore(frame);  // the number of a look can't be interpolated
        }
    }

    /// <summary>Where a bone is at the end of the animation, counted from its place in the drawing.</summary>
    public Vector2 EndOffsetOf(int bone) => new(EndValue(bone, PuppetValue.OffsetX), EndValue(bone, PuppetValue.OffsetY));

    /// <summary>The last value of a curve, or 0 if the animation doesn't change this value.</summary>
    float EndValue(int bone, PuppetValue value)
    {
        foreach (ref readonly var curve in Curves.AsSpan())
        {
            if (curve.Bone == bone && curve.ValueKind == value) return curve.ValueAtOrBefore(float.MaxValue);
        }
        return 0;
    }
}

/// <summary>
/// How one value of a bone's pose changes. To save space, each frame stores only a whole number of steps: the value is
/// <paramref name="Min"/> plus that many times <paramref name="StepSize"/>.
/// </summary>
/// <param name="StepCounts">One for each frame. If there is only one, the value never changes.</param>
readonly record struct PuppetCurve(short Bone, PuppetValue ValueKind, float Min, float StepSize, ushort[] StepCounts)
{
    /// <summary>Interpolates between two frames.</summary>
    public float ValueAt(float frame)
    {
        int i = (int)frame;
        if (i >= StepCounts.Length - 1) return Min + StepSize * StepCounts[^1];
        return Min + StepSize * (StepCounts[i] + (StepCounts[i + 1] - StepCounts[i]) * (frame - i));
    }

    /// <summary>Returns the value of the last whole frame. The small addition makes up for rounding errors.</summary>
    public float ValueAtOrBefore(float frame) => Min + StepSize * StepCounts[(int)Math.Min(frame + .01f, StepCounts.Length - 1)];
}
