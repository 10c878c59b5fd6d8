using System.Numerics;

namespace Wemble.Host;

/// <summary>Where every bone stands at a moment: worked out when the puppet is drawn or something follows a bone.</summary>
sealed class PuppetPose(PuppetFigure figure, long seed)
{
    readonly float[] now = [.. figure.RestPose], before = [.. figure.RestPose];
    readonly Matrix3x2[] places = new Matrix3x2[figure.Bones.Length];
    readonly float[] alphas = new float[figure.Bones.Length];
    readonly Random chance = new((int)seed);
    readonly double phase = new Random((int)seed * 31).NextDouble();
    Dictionary<int, Vector2>? goals;
    double fadeFrom, fadeUntil;
    double[]? ownAt;
    bool wasSeen;

    /// <summary>The bones' places in the drawing.</summary>
    public ReadOnlySpan<Matrix3x2> Transforms => places;
    public ReadOnlySpan<float> Alphas => alphas;
    public ReadOnlySpan<float> ValuesOf(int bone) => now.AsSpan(bone * BonePose.Length, BonePose.Length);

    /// <summary>Another motion begins: what was seen last fades into it.</summary>
    public void BeginCrossFade(double time, double mix)
    {
        if (!wasSeen || mix <= 0) return;
        now.CopyTo(before, 0);
        (fadeFrom, fadeUntil) = (time, time + mix);
    }

    /// <summary>What comes back after a while does not fade from where it left.</summary>
    public void ForgetLastPose()
    {
        wasSeen = false;
        fadeUntil = double.NegativeInfinity;
        goals = null;
    }

    /// <param name="goal">In the drawing; null lets the bone go.</param>
    public void MoveBoneTo(int bone, Vector2 goal) => (goals ??= [])[bone] = goal;

    public void Update(double time, PuppetData data, ReadOnlySpan<PuppetTrack> tracks)
    {
        figure.RestPose.CopyTo(now, 0);
        var lowest = tracks.Length > 0 ? tracks[0].Current?.Animation : null;
        if (lowest == null && figure.RestAnimation >= 0) lowest = Rest(time, data);
        PuppetMotion? last = null;
        foreach (var track in tracks)
            if (track.Current is { } act && data.Motion(act.Animation) is { } motion)
            {
                motion.ApplyTo(act.PoseTimeAt(time, phase), now);
                last = motion;
            }
        if (goals != null) ReachGoals(last);
        PlayOwn(time, data, lowest?.Name ?? "");
        if (time < fadeUntil) Fade((float)((time - fadeFrom) / (fadeUntil - fadeFrom)));
        wasSeen = true;
        SetPlaces();
    }

    PuppetAnimation Rest(double time, PuppetData data)
    {
        var resting = data.Animations[figure.RestAnimation];
        figure.Motions[figure.RestAnimation].ApplyTo((time + phase * resting.Length) % resting.Length, now);
        return resting;
    }

    /// <summary>Bends the way of a placed bone so that it ends at its goal; the way up at its start stays a way up.</summary>
    void ReachGoals(PuppetMotion? motion)
    {
        foreach (var (bone, goal) in goals!)
        {
            int at = bone * BonePose.Length;
            var offset = goal - figure.Bones[bone].Pivot;
            var end = motion == null ? default : new Vector2(motion.EndValue(bone, PuppetValue.OffsetX), motion.EndValue(bone, PuppetValue.OffsetY));
            var here = new Vector2(now[at], now[at + 1]);
            float done = end.LengthSquared() < 1 ? 1 : Math.Clamp(Vector2.Dot(here, end) / end.LengthSquared(), 0, 1);
            now[at] += (offset.X - end.X) * done;
            now[at + 1] += (offset.Y - end.Y) * done;
        }
    }

    /// <summary>Blinks and the like come by themselves after pauses of chance.</summary>
    void PlayOwn(double time, PuppetData data, string below)
    {
        ownAt ??= [.. data.Animations.Select(_ => double.NegativeInfinity)];
        for (int i = 0; i < ownAt.Length; i++)
        {
            var animation = data.Animations[i];
            if (animation.MaxPause <= 0) continue;
            if (time > ownAt[i] + animation.Length) ownAt[i] = time + Pause(animation);
            if (time >= ownAt[i] && (animation.OnlyDuring.Length == 0 || animation.OnlyDuring.Contains(below))) figure.Motions[i].ApplyTo(time - ownAt[i], now, onlyPlain: true);
        }
    }

    double Pause(PuppetAnimation animation) => animation.MinPause + chance.NextDouble() * (animation.MaxPause - animation.MinPause);

    void Fade(float part)
    {
        part = part * part * (3 - 2 * part);
        for (int i = 0; i < now.Length; i++)
        {
            var value = (PuppetValue)(i % BonePose.Length);
            if (value == PuppetValue.Look) continue;  // pictures change at once
            float way = before[i] - now[i];
            if (value == PuppetValue.Rotation) way -= 360 * MathF.Round(way / 360);  // the short way round
            now[i] += way * (1 - part);
        }
    }

    void SetPlaces()
    {
        for (int i = 0; i < places.Length; i++)
        {
            ref readonly var bone = ref figure.Bones[i];
            var pose = ValuesOf(i);
            places[i] = BonePose.Matrix(pose, bone.Pivot);
            alphas[i] = pose[(int)PuppetValue.Alpha];
            if (bone.Parent < 0) continue;
            places[i] *= places[bone.Parent];
            alphas[i] *= alphas[bone.Parent];
        }
    }
}
