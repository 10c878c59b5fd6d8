using System.Numerics;
using Wemble.Host;

namespace Wemble.ContentBuilder;

/// <summary>
/// Calculates the poses of all animations, sixty for each second. The game only has to read them, so ready motions, swinging parts and
/// shadows cost no time there.
/// </summary>
sealed class PuppetBaker(PuppetScript puppet)
{
    /// <summary>Change this text when the same files give other poses. Otherwise builds go on using the poses in the cache.</summary>
    public const string Version = "puppets 2";

    /// <summary>The middle of each loose bone, which is its centre of gravity. For other bones it is the pivot.</summary>
    readonly Vector2[] middles = [.. puppet.Bones.Select(MiddleOf)];

    static Vector2 MiddleOf(ScriptBone bone)
    {
        if (bone.Looseness <= 0 || bone.Parts.Count == 0) return bone.Pivot;
        return PartBounds.MiddleOf(bone.Parts[0]) ?? bone.Pivot;
    }

    public float[] RestPose() => PoseAt(puppet.Rest, 0);

    /// <summary>Calculates the poses of all bones for each frame of an animation.</summary>
    public PuppetMotion Bake(ScriptAnimation animation)
    {
        // Without the .01, a rounding error could add a frame.
        int lastFrame = (int)Math.Ceiling(animation.Length * PuppetMotion.FramesPerSecond - .01);
        var poses = new float[lastFrame + 1][];
        for (int frame = 0; frame <= lastFrame; frame++)
            poses[frame] = PoseAt(animation, Math.Min((double)frame / PuppetMotion.FramesPerSecond, animation.Length));

        var changedValues = ChangedValues(animation);  // which values of which bones change, such as the rotation of bone 3
        // Other animations, such as a blink, are added to a main animation, which moves loose bones and shadows already.
        if (animation.IsMainAnimation) MoveLooseBonesAndShadows(poses, animation.Loops, changedValues);  // adds to changedValues
        return new([.. changedValues.Order().Select(changed => MakeCurve(changed.Bone, changed.Value, poses))]);
    }

    /// <summary>Returns the pose of all bones: <see cref="BonePose.ValueCount"/> values for each.</summary>
    float[] PoseAt(ScriptAnimation animation, double time)
    {
        var pose = new float[puppet.Bones.Count * BonePose.ValueCount];
        for (int bone = 0; bone < puppet.Bones.Count; bone++) PoseBone(animation, time, bone, ValuesOf(bone, pose));
        return pose;
    }

    static Span<float> ValuesOf(int bone, float[] pose) => pose.AsSpan(bone * BonePose.ValueCount, BonePose.ValueCount);

    /// <summary>
    /// Calculates the pose of one bone. If several tracks change the same channel, such as two ready motions, their changes are combined.
    /// </summary>
    void PoseBone(ScriptAnimation animation, double time, int bone, Span<float> values)
    {
        BonePose.Default.CopyTo(values);
        double scale = Product(Channel.Grow), squashX = 1, squashY = 1;
        foreach (var track in Tracks(Channel.Squash))
        {
            squashX *= 1 + track.At(time);
            squashY *= 1 - track.At(time);
        }
        values[(int)PuppetValue.OffsetX] = (float)Sum(Channel.Right);
        values[(int)PuppetValue.OffsetY] = -(float)Sum(Channel.Up);
        values[(int)PuppetValue.Rotation] = (float)Sum(Channel.Turn);
        values[(int)PuppetValue.Shear] = (float)Sum(Channel.Lean);
        values[(int)PuppetValue.ScaleX] = (float)(scale * squashX * Product(Channel.Wide));
        values[(int)PuppetValue.ScaleY] = (float)(scale * squashY * Product(Channel.Tall));
        values[(int)PuppetValue.Alpha] = (float)Math.Clamp(Product(Channel.Alpha), 0, 1);

        // Looks and colours can't be combined: the last track counts.
        if (Tracks(Channel.Show) is [.., var lookTrack]) values[(int)PuppetValue.Look] = (float)lookTrack.At(time);
        if (Tracks(Channel.Tint) is [.., TintTrack tintTrack])
        {
            var (red, green, blue, strength) = tintTrack.ColourAt(time);
            values[(int)PuppetValue.Red] = (float)red;
            values[(int)PuppetValue.Green] = (float)green;
            values[(int)PuppetValue.Blue] = (float)blue;
            values[(int)PuppetValue.OverlayAlpha] = (float)strength;
        }

        // A channel that the animation doesn't change is as in the resting pose.
        List<Track> Tracks(Channel channel) =>
            animation.Tracks.GetValueOrDefault((bone, channel)) ?? puppet.Rest.Tracks.GetValueOrDefault((bone, channel)) ?? [];
        double Sum(Channel channel) => Tracks(channel).Sum(track => track.At(time));
        double Product(Channel channel) => Tracks(channel).Aggregate(1.0, (product, track) => product * track.At(time));
    }

    /// <summary>Returns the values that the animation changes. All others stay as they are while it plays.</summary>
    static HashSet<(int Bone, PuppetValue Value)> ChangedValues(ScriptAnimation animation) =>
        [.. animation.Tracks.Keys.SelectMany(track => ValuesChangedBy(track.Channel).Select(value => (track.Bone, value)))];

    static PuppetValue[] ValuesChangedBy(Channel channel) => channel switch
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
        _ => [PuppetValue.Look],  // Channel.Show
    };

    /// <summary>Makes loose bones swing, and makes shadows follow their bones.</summary>
    /// <param name="changedValues">The values that the animation changes. Those of swinging bones and shadows are added here.</param>
    void MoveLooseBonesAndShadows(float[][] poses, bool loops, HashSet<(int Bone, PuppetValue Value)> changedValues)
    {
        for (int bone = 0; bone < puppet.Bones.Count; bone++)
        {
            bool isLoose = puppet.Bones[bone].Looseness > 0;
            if (!isLoose) continue;
            bool swings = AddSwing(bone, poses, loops);
            if (swings) changedValues.Add((bone, PuppetValue.Rotation));
        }
        for (int bone = 0; bone < puppet.Bones.Count; bone++)
        {
            bool isShadow = puppet.Bones[bone].ShadowOf >= 0;
            if (!isShadow) continue;
            bool moves = MoveShadow(bone, poses);
            if (!moves) continue;
            // These are the values that MoveShadow changes.
            foreach (var value in (PuppetValue[])[PuppetValue.OffsetX, PuppetValue.ScaleX, PuppetValue.ScaleY, PuppetValue.Alpha])
                changedValues.Add((bone, value));
        }
    }

    /// <summary>Lets a loose bone swing when the bone that carries it moves.</summary>
    /// <returns>False if it hardly swings. The poses are unchanged then.</returns>
    bool AddSwing(int looseBone, float[][] poses, bool loops)
    {
        var bone = puppet.Bones[looseBone];
        var arm = middles[looseBone] - bone.Pivot;  // from the pivot to the middle of what the bone moves
        var transforms = poses.Select(pose => TransformOf(looseBone, pose)).ToArray();
        var pivots = transforms.Select(transform => Vector2.Transform(bone.Pivot, transform)).ToArray();
        var arms = transforms.Select(transform => Vector2.TransformNormal(arm, transform)).ToArray();
        float[] swing = Pendulum.Swing(pivots, arms, bone.Looseness, armLength: arm.Length(), loops);
        if (swing.All(degrees => Math.Abs(degrees) < .05f)) return false;
        for (int i = 0; i < poses.Length; i++)
        {
            var values = ValuesOf(looseBone, poses[i]);  // not a copy: changing them changes the pose
            values[(int)PuppetValue.Rotation] += swing[i];
        }
        return true;
    }

    /// <summary>
    /// Lets a shadow stay on the ground and follow its bone to the left and right. The higher the bone jumps, the smaller and paler the
    /// shadow becomes.
    /// </summary>
    /// <returns>False if the bone doesn't move. The poses are unchanged then.</returns>
    bool MoveShadow(int shadow, float[][] poses)
    {
        const float HeightOfHalfSize = 220, HeightOfHalfAlpha = 90;
        int bone = puppet.Bones[shadow].ShadowOf;
        var pivot = puppet.Bones[bone].Pivot;
        bool moves = false;
        foreach (var pose in poses)
        {
            var offset = Vector2.Transform(pivot, TransformOf(bone, pose)) - pivot;
            if (offset.Length() < .05f) continue;
            moves = true;
            float height = Math.Max(0, -offset.Y);
            var values = ValuesOf(shadow, pose);
            values[(int)PuppetValue.OffsetX] += offset.X;
            values[(int)PuppetValue.ScaleX] /= 1 + height / HeightOfHalfSize;
            values[(int)PuppetValue.ScaleY] /= 1 + height / HeightOfHalfSize;
            values[(int)PuppetValue.Alpha] /= 1 + height / HeightOfHalfAlpha;
        }
        return moves;
    }

    /// <summary>
    /// The transform that moves the bone from its place in the drawing into the pose, together with the bones that carry it.
    /// </summary>
    Matrix3x2 TransformOf(int bone, float[] pose)
    {
        if (bone < 0) return Matrix3x2.Identity;
        var ownTransform = BonePose.TransformFor(ValuesOf(bone, pose), puppet.Bones[bone].Pivot);
        return ownTransform * TransformOf(puppet.Bones[bone].Parent, pose);
    }

    /// <summary>Stores how one value of a bone changes from pose to pose, in the compact form that the game reads.</summary>
    static PuppetCurve MakeCurve(int bone, PuppetValue valueKind, float[][] poses)
    {
        float[] values = [.. poses.Select(pose => pose[bone * BonePose.ValueCount + (int)valueKind])];
        float min = values.Min(), range = values.Max() - min;
        bool neverChanges = range < 1e-5f;
        if (neverChanges) return new((short)bone, valueKind, min, StepSize: 0, [0]);
        // A look is stored as its number, which has to stay whole.
        float stepSize = valueKind == PuppetValue.Look ? 1 : range / ushort.MaxValue;
        return new((short)bone, valueKind, min, stepSize, [.. values.Select(value => (ushort)Math.Round((value - min) / stepSize))]);
    }
}
