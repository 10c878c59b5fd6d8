/*
 * Turns a puppet's animations and figure into bytes and back. The format has no field names or
 * version number, so each read method must take the same types in the same order as its write
 * counterpart, or everything after the difference is misread. Write puts the animations before the
 * figure. Read decodes the animations at once and hands PuppetData a callback that decodes the
 * figure from where the reader stopped.
 */
using System.Numerics;

namespace Wemble.Host;

/// <summary>
/// Writes and reads the built file of a puppet. Its first half contains the lengths and events of the animations, which the game's rules
/// need. The second half is needed for drawing and for the places of bones. It is read when it is first needed.
/// </summary>
static class PuppetFile
{
    /// <summary>
    /// PuppetLibrary.Of puts this before a puppet's name to load its bytes, so "cat" is loaded as
    /// "puppets/cat".
    /// </summary>
    public const string Folder = "puppets";

    /// <summary>
    /// The animations must come in the order of the figure's Motions, because Read takes an
    /// animation's place in the file as its Number, and PuppetData.Motion uses that as an index
    /// into Motions.
    /// </summary>
    public static byte[] Write(IReadOnlyCollection<PuppetAnimation> animations, PuppetFigure figure)
    {
        using var stream = new MemoryStream();
        using var writer = new BinaryWriter(stream);
        writer.Write(animations.Count);
        foreach (var animation in animations) Write(writer, animation);
        Write(writer, figure);
        writer.Flush();
        return stream.ToArray();
    }

    /// <summary>
    /// The name isn't in the bytes, so the caller passes it. If the bytes end too early within the
    /// figure, the exception comes only when Figure is first used.
    /// </summary>
    public static PuppetData Read(string name, byte[] bytes)
    {
        var stream = new MemoryStream(bytes);
        var reader = new BinaryReader(stream);
        var animations = new PuppetAnimation[reader.ReadInt32()];
        for (int i = 0; i < animations.Length; i++) animations[i] = ReadAnimation(reader, i);
        // ReadFigure moves the shared reader forward, so it can run only once. The Lazy in
        // PuppetData keeps its result.
        return new(name, animations, () => ReadFigure(reader));  // the reader stays open until then
    }

    static void Write(BinaryWriter writer, PuppetAnimation animation)
    {
        writer.Write(animation.Name);
        writer.Write(animation.Length);
        writer.Write(animation.Loops);
        writer.Write(animation.NextAnimation);
        writer.Write(animation.CrossFade);
        writer.Write(animation.MinPause);
        writer.Write(animation.MaxPause);
        Write(writer, animation.OnlyDuring);
        writer.Write(animation.StartsAtRandomPoint);
        writer.Write(animation.Marks.Length);
        foreach (var mark in animation.Marks)
        {
            writer.Write(mark.Time);
            // Stored as a number: Event is 0, Sound 1, Burst 2. A new kind inserted before these
            // changes what existing files mean.
            writer.Write((byte)mark.Kind);
            writer.Write(mark.Name);
            writer.Write(mark.Bone);
        }
    }

    /// <summary>
    /// C# evaluates the arguments and then the initializers from top to bottom, so their order here
    /// is the file's order. Number takes no bytes.
    /// </summary>
    static PuppetAnimation ReadAnimation(BinaryReader reader, int number) =>
        new(reader.ReadString(), reader.ReadDouble(), reader.ReadBoolean(), reader.ReadString())
        {
            Number = number,
            CrossFade = reader.ReadDouble(),
            MinPause = reader.ReadDouble(),
            MaxPause = reader.ReadDouble(),
            OnlyDuring = ReadArray(reader, static r => r.ReadString()),
            StartsAtRandomPoint = reader.ReadBoolean(),
            Marks = ReadArray(reader, static r => new PuppetMark(r.ReadDouble(), (MarkKind)r.ReadByte(), r.ReadString(), r.ReadString())),
        };

    static void Write(BinaryWriter writer, PuppetFigure figure)
    {
        Write(writer, figure.Size);
        Write(writer, figure.Anchor);
        writer.Write(figure.Bones.Length);
        // Bones keep their order, since parents, parts and curves refer to them by index.
        foreach (var bone in figure.Bones)
        {
            writer.Write(bone.Name);
            writer.Write(bone.Parent);
            Write(writer, bone.Pivot);
        }
        Write(writer, figure.Skins);
        writer.Write(figure.LookCount);
        writer.Write(figure.Parts.Length);
        foreach (var part in figure.Parts)
        {
            // The field's type selects the overload: a short takes two bytes, which ReadInt16
            // expects. Changing the type changes the format without a compile error.
            writer.Write(part.Bone);
            writer.WriteNumbers(part.PictureNumbers);
        }
        Write(writer, figure.Pictures);
        writer.WriteNumbers(figure.RestPose);
        writer.Write(figure.RestAnimation);
        writer.Write(figure.Motions.Length);
        foreach (var motion in figure.Motions) Write(writer, motion);
    }

    /// <summary>
    /// As in ReadAnimation, the order of the initializers is the order of reading.
    /// </summary>
    static PuppetFigure ReadFigure(BinaryReader reader) => new()
    {
        Size = ReadVector(reader),
        Anchor = ReadVector(reader),
        Bones = ReadArray(reader, static r => new PuppetBone(r.ReadString(), r.ReadInt32(), ReadVector(r))),
        Skins = ReadArray(reader, static r => r.ReadString()),
        LookCount = reader.ReadInt32(),
        Parts = ReadArray(reader, static r => new PuppetPart(r.ReadInt16(), r.ReadNumbers<short>())),
        Pictures = ReadArray(reader, static r => r.ReadString()),
        RestPose = reader.ReadNumbers<float>(),
        RestAnimation = reader.ReadInt32(),
        Motions = ReadArray(reader, static r => new PuppetMotion(ReadArray(r, ReadCurve))),
    };

    static void Write(BinaryWriter writer, PuppetMotion motion)
    {
        writer.Write(motion.Curves.Length);
        foreach (var curve in motion.Curves)
        {
            writer.Write(curve.Bone);
            // Only numbers from 0 to 255 survive the cast.
            writer.Write((byte)curve.ValueKind);
            writer.Write(curve.Min);
            writer.Write(curve.StepSize);
            writer.WriteNumbers(curve.StepCounts);
        }
    }

    static PuppetCurve ReadCurve(BinaryReader reader) =>
        new(reader.ReadInt16(), (PuppetValue)reader.ReadByte(), reader.ReadSingle(), reader.ReadSingle(), reader.ReadNumbers<ushort>());

    static void Write(BinaryWriter writer, Vector2 v)
    {
        writer.Write(v.X);
        writer.Write(v.Y);
    }

    static Vector2 ReadVector(BinaryReader reader) => new(reader.ReadSingle(), reader.ReadSingle());

    /// <summary>
    /// The count comes first, then each text with its own length: a single "idle" takes 4 + 1 + 4 =
    /// 9 bytes.
    /// </summary>
    static void Write(BinaryWriter writer, string[] texts)
    {
        writer.Write(texts.Length);
        foreach (string text in texts) writer.Write(text);
    }

    /// <summary>
    /// Reads a four-byte count, then that many items. A count of 0 gives an empty array, not null.
    /// The callback must consume exactly one item's bytes.
    /// </summary>
    static T[] ReadArray<T>(BinaryReader reader, Func<BinaryReader, T> read)
    {
        var items = new T[reader.ReadInt32()];
        for (int i = 0; i < items.Length; i++) items[i] = read(reader);
        return items;
    }
}
