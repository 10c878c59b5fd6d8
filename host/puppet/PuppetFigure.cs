using System.Numerics;

namespace Wemble.Host;

/// <summary>What a puppet needs to be drawn. Read when it is first seen.</summary>
sealed class PuppetFigure
{
    /// <summary>Of the whole drawing, in reference pixels.</summary>
    public required Vector2 Size { get; init; }

    /// <summary>The point of the drawing that lies on the object's place.</summary>
    public required Vector2 Anchor { get; init; }
    public required PuppetBone[] Bones { get; init; }
    public required string[] Skins { get; init; }

    /// <summary>How many looks there are; 0 is the plain one, 1 shows nothing.</summary>
    public required int LookCount { get; init; }

    /// <summary>In the order in which they are drawn.</summary>
    public required PuppetPart[] Parts { get; init; }
    public required string[] Pictures { get; init; }

    /// <summary>The pose of all bones while nothing plays.</summary>
    public required float[] RestPose { get; init; }

    /// <summary>The number of the animation that is seen while nothing plays; -1: it stands still.</summary>
    public required int RestAnimation { get; init; }
    public required PuppetMotion[] Motions { get; init; }

    int shadow = -2;

    /// <summary>The bone that stays on the ground; -1: none.</summary>
    public int ShadowBone => shadow >= -1 ? shadow : shadow = FindBone("shadow");

    public int FindBone(string name) => Array.FindIndex(Bones, b => b.Name == name);

    /// <summary>The number of a skin; the first one for an unknown name.</summary>
    public int FindSkin(string name) => Math.Max(0, Array.FindIndex(Skins, s => s.Equals(name, StringComparison.OrdinalIgnoreCase)));
}

/// <param name="PictureNumbers">For each skin and in it each look the number of a picture; -1: nothing.</param>
readonly record struct PuppetPart(short Bone, short[] PictureNumbers);
