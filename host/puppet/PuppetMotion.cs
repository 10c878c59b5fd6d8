namespace Wemble.Host;

/// <summary>The poses of an animation: for each number that it speaks of, sixty values a second or one for all.</summary>
sealed class PuppetMotion(PuppetCurve[] curves)
{
    public const int FramesPerSecond = 60;

    public PuppetCurve[] Curves { get; } = curves;

    /// <summary>Puts the moment's values over a pose; what the animation does not speak of stays.</summary>
    /// <param name="onlyPlain">Changes a picture only where the plain one shows: a blink does not open closed eyes.</param>
    public void ApplyTo(double time, float[] pose, bool onlyPlain = false)
    {
        float at = (float)(time * FramesPerSecond);
        foreach (ref readonly var curve in Curves.AsSpan())
        {
            int place = curve.Bone * BonePose.Length + (int)curve.Value;
            if (curve.Value != PuppetValue.Look) pose[place] = curve.ValueAt(at);
            else if (!onlyPlain || pose[place] == 0) pose[place] = curve.ValueAtOrBefore(at);
        }
    }

    /// <summary>Where the way of a bone ends.</summary>
    public float EndValue(int bone, PuppetValue value)
    {
        foreach (ref readonly var curve in Curves.AsSpan())
            if (curve.Bone == bone && curve.Value == value) return curve.ValueAtOrBefore(float.MaxValue);
        return 0;
    }
}

/// <summary>One number of one bone over time, stored in sixteen bits.</summary>
readonly record struct PuppetCurve(short Bone, PuppetValue Value, float Min, float Step, ushort[] Steps)
{
    public float ValueAt(float frame)
    {
        int i = (int)frame;
        if (i >= Steps.Length - 1) return Min + Step * Steps[^1];
        return Min + Step * (Steps[i] + (Steps[i + 1] - Steps[i]) * (frame - i));
    }

    public float ValueAtOrBefore(float frame) => Min + Step * Steps[(int)Math.Min(frame + .01f, Steps.Length - 1)];
}
