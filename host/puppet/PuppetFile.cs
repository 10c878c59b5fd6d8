using System.Numerics;

namespace Wemble.Host;

/// <summary>
/// The built form of a puppet: first what the rules need to know, lengths and events, then what drawing needs. A run without
/// a window never reads the second half.
/// </summary>
static class PuppetFile
{
    public const string Folder = "puppets";

    public static byte[] Write(IReadOnlyCollection<PuppetAnimation> animations, PuppetFigure figure)
    {
        using var stream = new MemoryStream();
        using var to = new BinaryWriter(stream);
        to.Write(animations.Count);
        foreach (var animation in animations) Write(to, animation);
        Write(to, figure);
        to.Flush();
        return stream.ToArray();
    }

    public static PuppetData Read(string name, byte[] bytes)
    {
        var stream = new MemoryStream(bytes);
        var from = new BinaryReader(stream);
        var animations = new PuppetAnimation[from.ReadInt32()];
        for (int i = 0; i < animations.Length; i++) animations[i] = ReadAnimation(from, i);
        return new(name, animations, () => ReadFigure(from));
    }

    static void Write(BinaryWriter to, PuppetAnimation animation)
    {
        to.Write(animation.Name);
        to.Write(animation.Length);
        to.Write(animation.Loops);
        to.Write(animation.NextAnimation);
        to.Write(animation.CrossFade);
        to.Write(animation.MinPause);
        to.Write(animation.MaxPause);
        Write(to, animation.OnlyDuring);
        to.Write(animation.StartsAtRandomPoint);
        to.Write(animation.Marks.Length);
        foreach (var mark in animation.Marks)
        {
            to.Write(mark.Time);
            to.Write((byte)mark.Kind);
            to.Write(mark.Name);
            to.Write(mark.Bone);
        }
    }

    static PuppetAnimation ReadAnimation(BinaryReader from, int number) =>
        new(from.ReadString(), from.ReadDouble(), from.ReadBoolean(), from.ReadString())
        {
            Number = number,
            CrossFade = from.ReadDouble(),
            MinPause = from.ReadDouble(),
            MaxPause = from.ReadDouble(),
            OnlyDuring = Many(from, static f => f.ReadString()),
            StartsAtRandomPoint = from.ReadBoolean(),
            Marks = Many(from, static f => new PuppetMark(f.ReadDouble(), (MarkKind)f.ReadByte(), f.ReadString(), f.ReadString())),
        };

    static void Write(BinaryWriter to, PuppetFigure figure)
    {
        Write(to, figure.Size);
        Write(to, figure.Anchor);
        to.Write(figure.Bones.Length);
        foreach (var bone in figure.Bones)
        {
            to.Write(bone.Name);
            to.Write(bone.Parent);
            Write(to, bone.Pivot);
        }
        Write(to, figure.Skins);
        to.Write(figure.LookCount);
        to.Write(figure.Parts.Length);
        foreach (var part in figure.Parts)
        {
            to.Write(part.Bone);
            to.WriteNumbers(part.PictureNumbers);
        }
        Write(to, figure.Pictures);
        to.WriteNumbers(figure.RestPose);
        to.Write(figure.RestAnimation);
        to.Write(figure.Motions.Length);
        foreach (var motion in figure.Motions) Write(to, motion);
    }

    static PuppetFigure ReadFigure(BinaryReader from) => new()
    {
        Size = ReadVector(from),
        Anchor = ReadVector(from),
        Bones = Many(from, static f => new PuppetBone(f.ReadString(), f.ReadInt32(), ReadVector(f))),
        Skins = Many(from, static f => f.ReadString()),
        LookCount = from.ReadInt32(),
        Parts = Many(from, static f => new PuppetPart(f.ReadInt16(), f.ReadNumbers<short>())),
        Pictures = Many(from, static f => f.ReadString()),
        RestPose = from.ReadNumbers<float>(),
        RestAnimation = from.ReadInt32(),
        Motions = Many(from, static f => new PuppetMotion(Many(f, ReadCurve))),
    };

    static void Write(BinaryWriter to, PuppetMotion motion)
    {
        to.Write(motion.Curves.Length);
        foreach (var curve in motion.Curves)
        {
            to.Write(curve.Bone);
            to.Write((byte)curve.Value);
            to.Write(curve.Min);
            to.Write(curve.Step);
            to.WriteNumbers(curve.Steps);
        }
    }

    static PuppetCurve ReadCurve(BinaryReader from) =>
        new(from.ReadInt16(), (PuppetValue)from.ReadByte(), from.ReadSingle(), from.ReadSingle(), from.ReadNumbers<ushort>());

    static void Write(BinaryWriter to, Vector2 v)
    {
        to.Write(v.X);
        to.Write(v.Y);
    }

    static Vector2 ReadVector(BinaryReader from) => new(from.ReadSingle(), from.ReadSingle());

    static void Write(BinaryWriter to, string[] texts)
    {
        to.Write(texts.Length);
        foreach (string text in texts) to.Write(text);
    }

    static T[] Many<T>(BinaryReader from, Func<BinaryReader, T> read)
    {
        var many = new T[from.ReadInt32()];
        for (int i = 0; i < many.Length; i++) many[i] = read(from);
        return many;
    }
}
