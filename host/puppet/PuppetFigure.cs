using System.Numerics;

namespace Wemble.Host;

/// <summary>Everything that is needed to draw a puppet: its bones, its pictures and the movements of its animations.</summary>
sealed class PuppetFigure
{
    /// <summary>The size of the whole drawing, in pixels of a 1920 x 1080 screen.</summary>
    public required Vector2 Size { get; init; }

    /// <summary>The point of the drawing that lies at the position of the puppet's object.</summary>
    public required Vector2 Anchor { get; init; }
    public required PuppetBone[] Bones { get; init; }
    public required string[] Skins { get; init; }

    /// <summary>
    /// How many looks each part has. A look is another picture for the same part, such as closed eyes. Look 0 is the normal picture, look 1
    /// shows nothing.
    /// </summary>
    public required int LookCount { get; init; }

    /// <summary>In drawing order.</summary>
    public required PuppetPart[] Parts { get; init; }

    /// <summary>The names of all pictures.</summary>
    public required string[] Pictures { get; init; }

    /// <summary>The pose of all bones before any animation changes it.</summary>
    public required float[] RestPose { get; init; }

    /// <summary>The number of the animation that is shown while none is played. -1 if the puppet stands still then.</summary>
    public required int RestAnimation { get; init; }

    /// <summary>The movements of each animation.</summary>
    public required PuppetMotion[] Motions { get; init; }

    const int NotSearchedYet = -2;
    int shadowBone = NotSearchedYet;

    /// <summary>The bone of the shadow on the ground. -1 if there is none.</summary>
    public int ShadowBone
    {
        get
        {
            if (shadowBone == NotSearchedYet) shadowBone = FindBone("shadow");
            return shadowBone;
        }
    }

    /// <summary>Returns the number of a bone, or -1 if there is none with this name.</summary>
    public int FindBone(string name) => Array.FindIndex(Bones, b => b.Name == name);

    /// <summary>Returns the number of a skin. For an unknown name it returns the first one.</summary>
    public int FindSkin(string name) => Math.Max(0, Array.FindIndex(Skins, s => s.Equals(name, StringComparison.OrdinalIgnoreCase)));
}

/// <summary>One picture of a puppet, which moves with a bone.</summary>
/// <param name="PictureNumbers">
/// The number of the picture for each look of each skin: first all looks of the first skin. -1 shows nothing.
/// </param>
readonly record struct PuppetPart(short Bone, short[] PictureNumbers);
