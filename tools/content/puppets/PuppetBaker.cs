using System.Numerics;
using Wemble.Host;

namespace Wemble.ContentBuilder;

/// <summary>
/// Works every animation out, sixty poses a second: eases, ready motions, what swings after and shadows cost nothing at run time.
/// </summary>
sealed class PuppetBaker(PuppetScript puppet)
{
    /// <summary>Name it anew when the same files give other poses.</summary>
    public const string Version = "puppets 2";

    readonly Vector2[] middles = [.. puppet.Bones.Select(bone => bone.Loose > 0 && bone.Parts.Count > 0 ? PartBounds.Middle(bone.Parts[0]) ?? bone.Pivot : bone.Pivot)];

    public float[] Rest() => Pose(puppet.Rest, 0);

    public PuppetMotion Bake(ScriptAnimation animation)
    {
        int frames = (int)Math.Ceiling(animation.Length * PuppetMotion.FramesPerSecond - .01);
        var poses = new float[frames + 1][];
        for (int i = 0; i <= frames; i++) poses[i] = Pose(animation, Math.Min((double)i / PuppetMotion.FramesPerSecond, animation.Length));
        bool isLaidOver = animation.Pause.Most > 0;  // a blink leaves the hair to what plays below
        var spoken = Spoken(animation);
        if (!isLaidOver)
        {
            for (int bone = 0; bone < puppet.Bones.Count; bone++)
                if (puppet.Bones[bone].Loose > 0 && Swing(bone, poses, animation.Loops)) spoken.Add((bone, PuppetValue.Rotation));
            for (int bone = 0; bone < puppet.Bones.Count; bone++)
                if (puppet.Bones[bone].Under >= 0 && Shade(bone, poses)) spoken.UnionWith([(bone, PuppetValue.OffsetX), (bone, PuppetValue.ScaleX), (bone, PuppetValue.ScaleY), (bone, PuppetValue.Alpha)]);
        }
        return new([.. spoken.Order().Select(s => Store(s.Bone, s.Value, poses))]);
    }

    /// <summary>The numbers that an animation speaks of; all others stay as they are while it plays.</summary>
    static HashSet<(int Bone, PuppetValue Value)> Spoken(ScriptAnimation animation) =>
        [.. animation.Courses.Keys.SelectMany(k => Values(k.Channel).Select(v => (k.Bone, v)))];

    static PuppetValue[] Values(Channel channel) => channel switch
    {
        Channel.Right => [PuppetValue.OffsetX],
        Channel.Up => [PuppetValue.OffsetY],
        Channel.Turn => [PuppetValue.Rotation],
        Channel.Lean => [PuppetValue.Shear],
        Channel.Wide => [PuppetValue.ScaleX],
        Channel.Tall => [PuppetValue.ScaleY],
        Channel.Grow or Channel.Squash => [PuppetValue.ScaleX, PuppetValue.ScaleY],
        Channel.Alpha => [PuppetValue.Alpha],
        Channel.Tint => [PuppetValue.Red, PuppetValue.Green, PuppetValue.Blue, PuppetValue.OverlayAlpha],
        _ => [PuppetValue.Look],
    };

    float[] Pose(ScriptAnimation animation, double time)
    {
        var pose = new float[puppet.Bones.Count * BonePose.Length];
        for (int bone = 0; bone < puppet.Bones.Count; bone++)
        {
            var numbers = pose.AsSpan(bone * BonePose.Length, BonePose.Length);
            BonePose.Default.CopyTo(numbers);
            double grow = Factor(Channel.Grow), wider = 1, flatter = 1;
            foreach (var course in Courses(Channel.Squash))
            {
                wider *= 1 + course.At(time);
                flatter *= 1 - course.At(time);
            }
            numbers[(int)PuppetValue.OffsetX] = (float)Sum(Channel.Right);
            numbers[(int)PuppetValue.OffsetY] = -(float)Sum(Channel.Up);
            numbers[(int)PuppetValue.Rotation] = (float)Sum(Channel.Turn);
            numbers[(int)PuppetValue.Shear] = (float)Sum(Channel.Lean);
            numbers[(int)PuppetValue.ScaleX] = (float)(grow * wider * Factor(Channel.Wide));
            numbers[(int)PuppetValue.ScaleY] = (float)(grow * flatter * Factor(Channel.Tall));
            numbers[(int)PuppetValue.Alpha] = (float)Math.Clamp(Factor(Channel.Alpha), 0, 1);
            if (Courses(Channel.Show) is [.., var show]) numbers[(int)PuppetValue.Look] = (float)show.At(time);
            if (Courses(Channel.Tint) is [.., TintCourse tint])
            {
                var (red, green, blue, strength) = tint.ColourAt(time);
                (numbers[(int)PuppetValue.Red], numbers[(int)PuppetValue.Green], numbers[(int)PuppetValue.Blue], numbers[(int)PuppetValue.OverlayAlpha]) =
                    ((float)red, (float)green, (float)blue, (float)strength);
            }

            List<Course> Courses(Channel channel) =>
                animation.Courses.GetValueOrDefault((bone, channel)) ?? puppet.Rest.Courses.GetValueOrDefault((bone, channel)) ?? [];
            double Sum(Channel channel) => Courses(channel).Sum(c => c.At(time));
            double Factor(Channel channel) => Courses(channel).Aggregate(1.0, (f, c) => f * c.At(time));
        }
        return pose;
    }

    Matrix3x2 PlaceOf(int bone, float[] pose)
    {
        if (bone < 0) return Matrix3x2.Identity;
        return BonePose.Matrix(pose.AsSpan(bone * BonePose.Length, BonePose.Length), puppet.Bones[bone].Pivot) * PlaceOf(puppet.Bones[bone].Parent, pose);
    }

    /// <summary>Lets a loose bone swing after what it hangs on.</summary>
    bool Swing(int bone, float[][] poses, bool loops)
    {
        var pivot = puppet.Bones[bone].Pivot;
        var places = poses.Select(pose => PlaceOf(bone, pose)).ToArray();
        float[] swing = Pendulum.Swing(places.Select(p => Vector2.Transform(pivot, p)).ToArray(),
            places.Select(p => Vector2.TransformNormal(middles[bone] - pivot, p)).ToArray(), puppet.Bones[bone].Loose, Vector2.Distance(middles[bone], pivot), loops);
        if (swing.All(turn => Math.Abs(turn) < .05f)) return false;
        for (int i = 0; i < poses.Length; i++) poses[i][bone * BonePose.Length + (int)PuppetValue.Rotation] += swing[i];
        return true;
    }

    /// <summary>The higher a thing jumps, the smaller and paler its shadow; it stays below.</summary>
    bool Shade(int bone, float[][] poses)
    {
        int above = puppet.Bones[bone].Under;
        var pivot = puppet.Bones[above].Pivot;
        bool moves = false;
        foreach (var pose in poses)
        {
            var way = Vector2.Transform(pivot, PlaceOf(above, pose)) - pivot;
            if (way.Length() < .05f) continue;
            moves = true;
            float rise = Math.Max(0, -way.Y);
            var shadow = pose.AsSpan(bone * BonePose.Length, BonePose.Length);
            shadow[(int)PuppetValue.OffsetX] += way.X;
            shadow[(int)PuppetValue.ScaleX] /= 1 + rise / 220;
            shadow[(int)PuppetValue.ScaleY] /= 1 + rise / 220;
            shadow[(int)PuppetValue.Alpha] /= 1 + rise / 90;
        }
        return moves;
    }

    static PuppetCurve Store(int bone, PuppetValue value, float[][] poses)
    {
        float[] numbers = [.. poses.Select(pose => pose[bone * BonePose.Length + (int)value])];
        float least = numbers.Min(), range = numbers.Max() - least;
        if (range < 1e-5f) return new((short)bone, value, least, 0, [0]);
        // Looks are whole numbers and have to stay so.
        float step = value == PuppetValue.Look ? 1 : range / ushort.MaxValue;
        return new((short)bone, value, least, step, [.. numbers.Select(n => (ushort)Math.Round((n - least) / step))]);
    }
}
