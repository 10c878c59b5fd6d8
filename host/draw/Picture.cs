using System.Numerics;
using SkiaSharp;

namespace Wemble.Host;

/// <summary>A handle to a drawn thing. Its size is known without pixels; these are the host's.</summary>
public sealed class Picture(string name, float width, float height)
{
    /// <summary>Drawn this much larger than stored, a picture still looks sharp.</summary>
    const float Slack = 1.15f;

    /// <summary>From the first frame of a dialog that comes to its last.</summary>
    const float Growth = 1.25f;

    public string Name { get; } = name;

    /// <summary>In reference pixels (1920 x 1080).</summary>
    public float Width { get; } = width;
    public float Height { get; } = height;

    /// <summary>The point that lies on a target, from the upper left; the middle unless the drawing names one.</summary>
    public Vector2 Anchor { get; init; } = new(width / 2, height / 2);

    /// <summary>How it grows as a panel, button or ribbon; null for a picture that only scales as a whole.</summary>
    public PictureStretch? Stretch { get; init; }

    /// <summary>Where the stored pixels land inside the picture: empty edges are not stored.</summary>
    public SKRect DrawnArea { get; internal init; }

    /// <summary>Clear pixels lie around it on its pages: its edges need no smoothing.</summary>
    internal bool HasRim { get; init; }

    internal bool IsLarge => PictureTable.IsLarge(DrawnArea);

    /// <summary>The same pixels in several sizes, from small to large.</summary>
    internal IReadOnlyList<StoredPicture> StoredSizes { get; init; } = [];

    readonly SKLattice?[] lattices = new SKLattice?[PictureTable.Densities.Length];

    /// <summary>How the renderer stretches this stored size; kept, a screen asks for it in each frame.</summary>
    internal SKLattice LatticeOf(float density)
    {
        int i = 0;
        while (StoredSizes[i].Density != density) i++;
        return lattices[i] ??= Stretch!.Lattice(this, StoredSizes[i]);
    }

    /// <summary>The smallest stored size that looks sharp.</summary>
    /// <param name="scale">Pixels on the screen for one of the picture.</param>
    /// <param name="most">The largest density that this screen is worth.</param>
    internal StoredPicture SizeFor(float scale, float most)
    {
        int i = 0;
        while (i + 1 < StoredSizes.Count && StoredSizes[i].Density * Slack < scale && StoredSizes[i + 1].Density <= most) i++;
        return StoredSizes[i];
    }

    /// <summary>
    /// The best size is not read yet: has it read, and answers with one that is there, if there is any. What comes small, as a dialog
    /// does, is about to grow: the size that it will need then is read too.
    /// </summary>
    internal StoredPicture ReadySizeFor(StoredPicture best, float scale, float most)
    {
        var there = best;
        float soon = SizeFor(scale * Growth, most).Density;
        for (int i = 0; i < StoredSizes.Count && StoredSizes[i].Density <= most; i++)
        {
            if (StoredSizes[i].Density >= best.Density && StoredSizes[i].Density <= soon) StoredSizes[i].Page.StartReading();
            if (StoredSizes[i].Page.IsOnCard || StoredSizes[i].Page.IsRead && !there.Page.IsRead) there = StoredSizes[i];
        }
        return there;
    }
}

/// <summary>Where a picture lies on a page, in the page's pixels.</summary>
/// <param name="Density">Stored pixels for one of the picture.</param>
sealed record StoredPicture(PicturePage Page, SKRect Source, float Density);
