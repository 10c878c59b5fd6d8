using System.Numerics;

namespace Wemble.Host;

/// <summary>
/// The pose of all bones of a puppet at the current time. PERF: it is calculated only when the puppet is drawn, or when something follows
/// one of its bones.
/// </summary>
/// <param name="seed">Makes puppets of the same figure blink and sway at different times.</param>
sealed class PuppetPose(PuppetFigure figure, long seed)
{
    /// <summary>The values of all bones, one bone after the other: see <see cref="BonePose"/>.</summary>
    readonly float[] current = [.. figure.RestPose];

    /// <summary>The pose from which the puppet fades into the current one.</summary>
    readonly float[] previous = [.. figure.RestPose];
    double fadeStart, fadeEnd;

    readonly Matrix3x2[] transforms = new Matrix3x2[figure.Bones.Length];
    readonly float[] alphas = new float[figure.Bones.Length];
    readonly Random random = new((int)seed);

    /// <summary>Some loops start at a random point. This is that point, as a share of the loop's length.</summary>
    readonly double randomStart = new Random((int)seed * 31).NextDouble();

    /// <summary>The points to which game code has moved bones, in pixels of the drawing.</summary>
    Dictionary<int, Vector2>? chosenPositions;

    /// <summary>When each animation was or will be started automatically. Used only for automatic ones, such as blinking.</summary>
    double[]? automaticStarts;

    /// <summary>Whether the current pose was shown, so that the next animation can fade from it.</summary>
    bool wasShown;

    /// <summary>The transform of each bone, which moves its parts from their place in the drawing into the pose.</summary>
    public ReadOnlySpan<Matrix3x2> Transforms => transforms;

    /// <summary>The opacity of each bone, from 0 to 1. It includes the opacity of the bone's parents.</summary>
    public ReadOnlySpan<float> Alphas => alphas;
    public ReadOnlySpan<float> ValuesOf(int bone) => current.AsSpan(bone * BonePose.ValueCount, BonePose.ValueCount);

    /// <summary>Called when another animation begins. The last shown pose fades into it.</summary>
    public void BeginCrossFade(double time, double seconds)
    {
        if (!wasShown || seconds <= 0) return;
        current.CopyTo(previous, 0);
        fadeStart = time;
        fadeEnd = time + seconds;
    }

    /// <summary>
    /// Called when the puppet disappears or returns to rest at once. The next animation starts without a fade, and the chosen positions of
    /// bones no longer apply.
    /// </summary>
    public void ForgetLastPose()
    {
        wasShown = false;
        fadeEnd = double.NegativeInfinity;
        chosenPositions = null;
    }

    /// <param name="position">In pixels of the drawing.</param>
    public void MoveBoneTo(int bone, Vector2 position) => (chosenPositions ??= [])[bone] = position;

    /// <summary>Calculates the pose at this time. Each step changes the pose that the steps before it have made.</summary>
    public void Update(double time, PuppetData data, ReadOnlySpan<PuppetTrack> tracks)
    {
        // 1. The pose without any animation.
        figure.RestPose.CopyTo(current, 0);

        // 2. If the lowest track plays nothing, the puppet's rest animation. Some puppets have none.
        var mainAnimation = tracks.Length > 0 ? tracks[0].Current?.Animation : null;
        if (mainAnimation == null && figure.RestAnimation >= 0) mainAnimation = PlayRestAnimation(time, data);

        // 3. The animations of all tracks. Higher tracks replace values of lower ones.
        foreach (var track in tracks)
        {
            var playback = track.Current;
            if (playback == null) continue;
            var motion = data.Motion(playback.Animation);
            if (motion == null) continue;
            double timeInAnimation = playback.PoseTimeAt(time, randomStart);
            motion.ApplyTo(timeInAnimation, current);
        }

        // 4. The positions that game code has chosen for some bones.
        if (chosenPositions != null) MoveToChosenPositions(data, tracks);

        // 5. Automatic animations, such as blinking. Some are played only during certain main animations.
        PlayAutomaticAnimations(time, data, mainAnimation?.Name ?? "");

        // 6. If an animation has just begun, a mixture with the pose before it.
        if (time < fadeEnd)
        {
            double progress = (time - fadeStart) / (fadeEnd - fadeStart);
            FadeFromPrevious((float)progress);
        }
        wasShown = true;
        UpdateTransforms();
    }

    PuppetAnimation PlayRestAnimation(double time, PuppetData data)
    {
        var animation = data.Animations[figure.RestAnimation];
        figure.Motions[figure.RestAnimation].ApplyTo((time + randomStart * animation.Length) % animation.Length, current);
        return animation;
    }

    /// <summary>
    /// Moves bones to the points that game code has chosen. If the topmost animation moves a bone too, the bone's path is stretched so that
    /// it ends at the chosen point. For example, if a jump of 100 pixels must reach a point 130 pixels away, 15 pixels are added in the
    /// middle of the jump and 30 at its end.
    /// </summary>
    void MoveToChosenPositions(PuppetData data, ReadOnlySpan<PuppetTrack> tracks)
    {
        var topMotion = FindTopMotion(data, tracks);
        foreach (var (bone, position) in chosenPositions!)
        {
            var wantedOffset = position - figure.Bones[bone].Pivot;  // offsets count from the bone's place in the drawing
            var endOfPath = topMotion?.EndOffsetOf(bone) ?? Vector2.Zero;
            var missing = wantedOffset - endOfPath;

            ref float x = ref current[bone * BonePose.ValueCount + (int)PuppetValue.OffsetX];
            ref float y = ref current[bone * BonePose.ValueCount + (int)PuppetValue.OffsetY];
            bool isMovedByAnimation = endOfPath.LengthSquared() >= 1;  // by a pixel or more
            float progress = isMovedByAnimation ? ProgressOnPath(new(x, y), endOfPath) : 1;
            x += missing.X * progress;
            y += missing.Y * progress;
        }
    }

    /// <summary>Returns the movements of the topmost animation, or null if no track plays an animation.</summary>
    static PuppetMotion? FindTopMotion(PuppetData data, ReadOnlySpan<PuppetTrack> tracks)
    {
        for (int i = tracks.Length - 1; i >= 0; i--)
        {
            var playback = tracks[i].Current;
            if (playback == null) continue;
            var motion = data.Motion(playback.Animation);
            if (motion != null) return motion;
        }
        return null;
    }

    /// <summary>
    /// How far an animation has moved a bone towards the end of its path, from 0 to 1. Movement to the side doesn't count.
    /// </summary>
    static float ProgressOnPath(Vector2 offset, Vector2 endOfPath) =>
        Math.Clamp(Vector2.Dot(offset, endOfPath) / endOfPath.LengthSquared(), 0, 1);

    /// <summary>Plays automatic animations, such as blinking, after random pauses and in addition to the puppet's main animation.</summary>
    void PlayAutomaticAnimations(double time, PuppetData data, string mainAnimationName)
    {
        automaticStarts ??= [.. data.Animations.Select(_ => double.NegativeInfinity)];
        for (int i = 0; i < automaticStarts.Length; i++)
        {
            var animation = data.Animations[i];
            if (animation.MaxPause <= 0) continue;  // not an automatic one
            bool isOver = time > automaticStarts[i] + animation.Length;
            if (isOver) automaticStarts[i] = time + PickPause(animation);  // it starts again after the pause
            bool isPausing = time < automaticStarts[i];
            if (isPausing) continue;
            if (animation.OnlyDuring.Length > 0 && !animation.OnlyDuring.Contains(mainAnimationName)) continue;
            // Parts with a special look keep it: if the eyes are closed, a blink doesn't open them.
            figure.Motions[i].ApplyTo(time - automaticStarts[i], current, keepsSpecialLooks: true);
        }
    }

    /// <summary>Chooses a random pause between the animation's limits.</summary>
    double PickPause(PuppetAnimation animation) => animation.MinPause + random.NextDouble() * (animation.MaxPause - animation.MinPause);

    /// <summary>Mixes the previous pose into the current one, which <see cref="Update"/> has just calculated.</summary>
    /// <param name="progress">From 0 for the previous pose to 1 for the current one.</param>
    void FadeFromPrevious(float progress)
    {
        progress = progress * progress * (3 - 2 * progress);  // starts and ends slowly
        for (int i = 0; i < current.Length; i++)
        {
            var value = (PuppetValue)(i % BonePose.ValueCount);
            if (value == PuppetValue.Look) continue;  // another picture is shown at once
            float difference = previous[i] - current[i];
            if (value == PuppetValue.Rotation) difference -= 360 * MathF.Round(difference / 360);  // turn in the shorter direction
            current[i] += difference * (1 - progress);
        }
    }

    /// <summary>
    /// Calculates the transforms and alphas from the pose. Parents have lower numbers than their children, so they come first.
    /// </summary>
    void UpdateTransforms()
    {
        for (int i = 0; i < transforms.Length; i++)
        {
            ref readonly var bone = ref figure.Bones[i];
            var values = ValuesOf(i);
            transforms[i] = BonePose.TransformFor(values, bone.Pivot);
            alphas[i] = values[(int)PuppetValue.Alpha];
            if (bone.Parent < 0) continue;
            transforms[i] *= transforms[bone.Parent];
            alphas[i] *= alphas[bone.Parent];
        }
    }
}
