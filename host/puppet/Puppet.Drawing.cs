using System.Numerics;
using SkiaSharp;

namespace Wemble.Host;

/// <summary>Draws the puppet, and moves what is attached to its bones.</summary>
public sealed partial class Puppet
{
    PuppetPose? pose;
    Picture[]? pictures;
    int skinNumber;
    long frameOfPose = -1;
    BoneFollowers? followers;

    /// <summary>The size of the whole drawing, in pixels of a 1920 x 1080 screen.</summary>
    public Vector2 Size => Data?.Figure?.Size ?? default;

    /// <summary>The point of the drawing that lies at the object's position.</summary>
    public Vector2 Anchor => Data?.Figure?.Anchor ?? default;

    /// <summary>How far the puppet reaches above its anchor, in pixels. Empty space at the top of the drawing doesn't count.</summary>
    public float HeightAboveAnchor =>
        Data?.Figure == null ? 0 : Anchor.Y - Library.PicturesOf(Data).Min(picture => picture.DrawnArea.Top);

    /// <summary>Whether its shadow on the ground is drawn. Switched off for things that fly.</summary>
    public bool CastsShadow { get; set; } = true;

    protected internal override void Paint(Painter p)
    {
        var data = Data;
        if (data?.Figure == null) return;
        var figure = data.Figure;
        var pose = CurrentPose(figure);
        if (pictures == null)
        {
            pictures = Library.PicturesOf(data);
            skinNumber = figure.FindSkin(skin);
        }
        var moveToAnchor = Matrix3x2.CreateTranslation(-figure.Anchor);
        int hiddenBone = CastsShadow ? -1 : figure.ShadowBone;
        foreach (ref readonly var part in figure.Parts.AsSpan())
        {
            var boneValues = pose.ValuesOf(part.Bone);
            int look = (int)boneValues[(int)PuppetValue.Look];  // such as open or closed eyes
            // PictureNumbers contains all looks of the first skin, then all looks of the second skin, and so on.
            int picture = part.PictureNumbers[skinNumber * figure.LookCount + look];
            float alpha = pose.Alphas[part.Bone];
            bool isInvisible = picture < 0 || alpha <= .002f || part.Bone == hiddenBone;
            if (isInvisible) continue;
            var transform = pose.Transforms[part.Bone] * moveToAnchor;
            p.DrawPicture(pictures[picture], transform, SKColors.White, alpha, overlay: OverlayOf(boneValues));
        }
    }

    /// <summary>The colour that covers a bone's picture.</summary>
    static SKColor OverlayOf(ReadOnlySpan<float> boneValues)
    {
        float alpha = boneValues[(int)PuppetValue.OverlayAlpha];  // from 0 (transparent) to 255
        if (alpha < 1) return default;
        byte red = (byte)boneValues[(int)PuppetValue.Red];
        byte green = (byte)boneValues[(int)PuppetValue.Green];
        byte blue = (byte)boneValues[(int)PuppetValue.Blue];
        return new(red, green, blue, (byte)alpha);
    }

    /// <summary>Calculates the pose, at most once in a frame.</summary>
    PuppetPose CurrentPose(PuppetFigure figure)
    {
        pose ??= new(figure, seed: CreationNumber);
        if (frameOfPose == Clock.Frame) return pose;
        frameOfPose = Clock.Frame;
        pose.Update(Time, data!, tracks);
        return pose;
    }

    /// <summary>Moves a bone to a position relative to the puppet's object.</summary>
    public void MoveBoneTo(string bone, Vector3 position)
    {
        int boneNumber = FindBone(bone);
        if (boneNumber < 0) return;
        var figure = data!.Figure!;
        pose ??= new(figure, seed: CreationNumber);  // different seeds, so that the puppets don't all blink at the same time
        pose.MoveBoneTo(boneNumber, new Vector2(position.X, -position.Y) * PixelsPerUnit + figure.Anchor);
        frameOfPose = -1;  // calculate the pose again
    }

    /// <summary>Returns -1 if there is no such bone. That is logged.</summary>
    int FindBone(string bone)
    {
        var figure = Data?.Figure;
        if (figure == null) return -1;
        int number = figure.FindBone(bone);
        if (number < 0)
            Library.NoteOnce($"Puppet '{name}' has no bone '{bone}'; it has {string.Join(", ", figure.Bones.Select(b => b.Name))}.");
        return number;
    }

    /// <summary>How many pixels of a drawing make one unit of length here. The nearest block above decides.</summary>
    float PixelsPerUnit
    {
        get
        {
            for (var o = Object; o != null; o = o.Parent)
            {
                if (o.Find<Block>()?.PixelsPerUnit is { } pixels) return pixels;
            }
            return DrawList.UsualPixelsPerUnit;
        }
    }

    /// <summary>Returns a child object that moves with a bone. Whatever is put under it moves too.</summary>
    public SceneObject Follower(string bone)
    {
        followers ??= new(Object);
        var follower = followers.Of(FindBone(bone), bone);
        MoveFollowers();
        return follower;
    }

    internal void MoveFollowers()
    {
        if (followers == null) return;
        var figure = Data?.Figure;
        if (figure != null) followers.Move(CurrentPose(figure), figure, PixelsPerUnit);
    }

    /// <summary>
    /// Returns a bone's position relative to the puppet's object. If the bone's name is empty or unknown, returns zero, which is the
    /// object's own position.
    /// </summary>
    Vector3 PositionOf(string bone)
    {
        if (bone.Length == 0) return default;
        var figure = Data?.Figure;
        if (figure == null) return default;
        int number = figure.FindBone(bone);
        if (number < 0) return default;
        var inDrawing = Vector2.Transform(figure.Bones[number].Pivot, CurrentPose(figure).Transforms[number]);
        var position = (inDrawing - figure.Anchor) / PixelsPerUnit;
        return new(position.X, -position.Y, 0);
    }
}
