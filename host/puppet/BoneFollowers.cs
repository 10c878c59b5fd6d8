using System.Numerics;

namespace Wemble.Host;

/// <summary>Children of a puppet's object that go with its bones.</summary>
sealed class BoneFollowers(SceneObject puppet)
{
    readonly List<(int Bone, SceneObject Object)> all = [];

    public SceneObject Of(int bone, string name)
    {
        all.RemoveAll(static f => f.Object.IsGone);
        foreach (var known in all)
            if (known.Bone == bone && known.Object.Name == name) return known.Object;
        var follower = new SceneObject(name, puppet);
        all.Add((bone, follower));
        return follower;
    }

    public void Move(PuppetPose pose, PuppetFigure figure, float pixelsPerUnit)
    {
        foreach (var (bone, follower) in all)
            if (bone >= 0 && !follower.IsGone) Move(follower, pose.Transforms[bone], figure.Bones[bone].Pivot, figure.Anchor, pixelsPerUnit);
    }

    static void Move(SceneObject follower, in Matrix3x2 place, Vector2 pivot, Vector2 anchor, float pixelsPerUnit)
    {
        var at = (Vector2.Transform(pivot, place) - anchor) / pixelsPerUnit;
        float wide = MathF.Sqrt(place.M11 * place.M11 + place.M12 * place.M12);
        follower.Position = new(at.X, -at.Y, follower.Position.Z);
        follower.Angle = -MathF.Atan2(place.M12, place.M11) * 180 / MathF.PI;
        follower.Scale = new(wide, wide < 1e-4f ? 0 : place.GetDeterminant() / wide, 1);
    }
}
