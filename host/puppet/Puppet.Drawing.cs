using System.Numerics;
using SkiaSharp;

namespace Wemble.Host;

/// <summary>How it is drawn, and what goes with its bones.</summary>
public sealed partial class Puppet
{
    PuppetPose? pose;
    Picture[]? pictures;
    int firstLook;  // of the skin, among what the parts can show
    long posedInFrame = -1;
    BoneFollowers? followers;

    /// <summary>Of the whole drawing, in reference pixels.</summary>
    public Vector2 Size => Data?.Figure?.Size ?? default;

    /// <summary>The point of the drawing that lies on the object's place.</summary>
    public Vector2 Anchor => Data?.Figure?.Anchor ?? default;

    /// <summary>What flies leaves its shadow behind.</summary>
    public bool CastsShadow { get; set; } = true;

    protected internal override void Paint(Painter p)
    {
        if (Data?.Figure is not { } figure) return;
        var pose = PoseNow(figure);
        if (pictures == null)
        {
            pictures = Cast.PicturesOf(data!);
            firstLook = figure.FindSkin(skin) * figure.LookCount;
        }
        var origin = Matrix3x2.CreateTranslation(-figure.Anchor);
        int hidden = CastsShadow ? -1 : figure.ShadowBone;
        foreach (ref readonly var part in figure.Parts.AsSpan())
        {
            var bone = pose.ValuesOf(part.Bone);
            int shown = part.PictureNumbers[firstLook + (int)bone[(int)PuppetValue.Look]];
            float alpha = pose.Alphas[part.Bone];
            if (shown < 0 || alpha <= .002f || part.Bone == hidden) continue;
            p.Picture(pictures[shown], pose.Transforms[part.Bone] * origin, SKColors.White, alpha, overlay: Wash(bone));
        }
    }

    static SKColor Wash(ReadOnlySpan<float> bone) => bone[(int)PuppetValue.OverlayAlpha] < 1 ? default
        : new((byte)bone[(int)PuppetValue.Red], (byte)bone[(int)PuppetValue.Green], (byte)bone[(int)PuppetValue.Blue], (byte)bone[(int)PuppetValue.OverlayAlpha]);

    PuppetPose PoseNow(PuppetFigure figure)
    {
        pose ??= new(figure, CreationNumber);
        if (posedInFrame == Clock.Frame) return pose;
        posedInFrame = Clock.Frame;
        pose.Update(Time, data!, tracks);
        return pose;
    }

    /// <summary>
    /// Puts a bone at a place in the object's own space. Where an animation moves the bone, its way is stretched to end there.
    /// </summary>
    public void Place(string bone, Vector3 at)
    {
        if (FindBone(bone) is not (>= 0 and var number)) return;
        pose ??= new(data!.Figure!, CreationNumber);
        pose.MoveBoneTo(number, new Vector2(at.X, -at.Y) * PixelsPerUnit + data!.Figure!.Anchor);
        posedInFrame = -1;
    }

    int FindBone(string bone)
    {
        if (Data?.Figure is not { } figure) return -1;
        int number = figure.FindBone(bone);
        if (number < 0) Cast.NoteOnce($"Puppet '{name}' has no bone '{bone}'; it has {string.Join(", ", figure.Bones.Select(b => b.Name))}.");
        return number;
    }

    float PixelsPerUnit
    {
        get
        {
            for (var o = Object; o != null; o = o.Parent)
                if (o.Find<Block>()?.PixelsPerUnit is { } pixels) return pixels;
            return DrawList.BoardPixelsPerUnit;
        }
    }

    /// <summary>A child that goes with the bone: put things under it.</summary>
    public SceneObject Follower(string bone)
    {
        followers ??= new(Object);
        var follower = followers.Of(FindBone(bone), bone);
        MoveFollowers();
        return follower;
    }

    internal void MoveFollowers()
    {
        if (followers != null && Data?.Figure is { } figure) followers.Move(PoseNow(figure), figure, PixelsPerUnit);
    }

    Vector3 PlaceOf(string bone)
    {
        if (bone.Length == 0 || Data?.Figure is not { } figure || figure.FindBone(bone) is not (>= 0 and var number)) return default;
        var at = (Vector2.Transform(figure.Bones[number].Pivot, PoseNow(figure).Transforms[number]) - figure.Anchor) / PixelsPerUnit;
        return new(at.X, -at.Y, 0);
    }
}
