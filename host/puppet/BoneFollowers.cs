using System.Numerics;

namespace Wemble.Host;

/// <summary>Child objects of a puppet that move with its bones, for example something that it holds in its hand.</summary>
sealed class BoneFollowers(SceneObject puppet)
{
    readonly List<(int Bone, SceneObject Object)> followers = [];

    /// <summary>Returns the object that follows a bone, and makes it at the first call.</summary>
    /// <param name="bone">-1 if the puppet has no bone with this name. Then the object stays where it is.</param>
    public SceneObject Of(int bone, string boneName)
    {
        followers.RemoveAll(static f => f.Object.IsGone);
        foreach (var known in followers)
        {
            // All missing bones have the number -1, so the names are compared too.
            if (known.Bone == bone && known.Object.Name == boneName) return known.Object;
        }
        var follower = new SceneObject(boneName, puppet);
        followers.Add((bone, follower));
        return follower;
    }

    /// <summary>Moves all followers to the places that their bones have in this pose.</summary>
    public void Move(PuppetPose pose, PuppetFigure figure, float pixelsPerUnit)
    {
        foreach (var (bone, follower) in followers)
        {
            bool boneExists = bone >= 0;
            if (!boneExists || follower.IsGone) continue;
            Move(follower, pose.Transforms[bone], figure.Bones[bone].Pivot, figure.Anchor, pixelsPerUnit);
        }
    }

    /// <summary>Gives a follower the position, angle and scale that the bone's transform contains.</summary>
    static void Move(SceneObject follower, in Matrix3x2 transform, Vector2 bonePivot, Vector2 figureAnchor, float pixelsPerUnit)
    {
        // The transform moves the bone's pivot to its place in this pose. Subtracting the anchor makes this place relative to the puppet.
        var position = (Vector2.Transform(bonePivot, transform) - figureAnchor) / pixelsPerUnit;
        // M11 and M12 say where the bone's x axis points. The length of this axis is the scale.
        float scaleX = MathF.Sqrt(transform.M11 * transform.M11 + transform.M12 * transform.M12);
        // The determinant is scaleX * scaleY. It is negative if the bone is mirrored.
        float scaleY = scaleX < 1e-4f ? 0 : transform.GetDeterminant() / scaleX;
        // y points down in the drawing, but up in the scene. So y and the angle are negated.
        follower.Position = new(position.X, -position.Y, follower.Position.Z);
        follower.Angle = -MathF.Atan2(transform.M12, transform.M11) * 180 / MathF.PI;
        follower.Scale = new(scaleX, scaleY, 1);
    }
}
