using System.Numerics;
using SkiaSharp;

namespace Wemble.Host;

/// <summary>
/// A picture that can be drawn. Its size is always known; its pixels are stored in several sizes and are read only when they are needed.
/// </summary>
public sealed class Picture(string name, float width, float height)
{
    /// <summary>A picture still looks sharp if it is drawn this much larger than it is stored.</summary>
    const float SharpUpTo = 1.15f;

    /// <summary>How much a dialog grows while it appears.</summary>
    const float GrowthOfDialogs = 1.25f;

    public string Name { get; } = name;

    /// <summary>In pixels of a 1920 x 1080 screen.</summary>
    public float Width { get; } = width;
    public float Height { get; } = height;

    /// <summary>
    /// The point that lies at an object's position, from the upper left corner. It is the middle unless the drawing marks another one.
    /// </summary>
    public Vector2 Anchor { get; init; } = new(width / 2, height / 2);

    /// <summary>How it is stretched as a panel, button or ribbon. Null for a picture that is only scaled as a whole.</summary>
    public PictureStretch? Stretch { get; init; }

    /// <summary>The part of the picture that contains pixels. Empty edges aren't stored.</summary>
    public SKRect DrawnArea { get; internal init; }

    /// <summary>Whether it is surrounded by transparent pixels on its pages. Then its edges look smooth without extra work.</summary>
    internal bool HasRim { get; init; }

    internal bool IsLarge => PictureTable.IsLarge(DrawnArea);

    /// <summary>The same picture in several sizes, from small to large.</summary>
    internal IReadOnlyList<StoredPicture> StoredSizes { get; init; } = [];

    readonly SKLattice?[] lattices = new SKLattice?[PictureTable.Densities.Length];

    /// <summary>
    /// Returns how the renderer stretches the stored size with this density. PERF: the result is kept, because each frame needs it.
    /// </summary>
    internal SKLattice LatticeOf(float density)
    {
        int i = 0;
        while (StoredSizes[i].Density != density) i++;
        return lattices[i] ??= Stretch!.Lattice(this, StoredSizes[i]);
    }

    /// <summary>Returns the smallest stored size that looks sharp.</summary>
    /// <param name="scale">How many pixels of the screen one pixel of the picture covers.</param>
    /// <param name="maxDensity">Larger sizes aren't used on this screen.</param>
    internal StoredPicture SizeFor(float scale, float maxDensity = float.PositiveInfinity)
    {
        int i = 0;
        while (i + 1 < StoredSizes.Count && StoredSizes[i].Density * SharpUpTo < scale && StoredSizes[i + 1].Density <= maxDensity) i++;
        return StoredSizes[i];
    }

    /// <summary>
    /// Called when the best size isn't read yet. Starts to read it, and returns another size that can be drawn meanwhile. If there is none,
    /// it returns the best size.
    /// </summary>
    internal StoredPicture ReadySizeFor(StoredPicture best, float scale, float maxDensity)
    {
        StartReading(best, scale, maxDensity);
        StoredPicture? largestOnGraphicsCard = null, smallestInMemory = null;
        for (int i = 0; i < StoredSizes.Count && StoredSizes[i].Density <= maxDensity; i++)  // from small to large
        {
            var stored = StoredSizes[i];
            if (stored.Page.IsOnGraphicsCard) largestOnGraphicsCard = stored;
            else if (stored.Page.IsRead) smallestInMemory ??= stored;
        }
        // A size in memory must be uploaded first. The smallest one is the fastest.
        return largestOnGraphicsCard ?? smallestInMemory ?? best;
    }

    /// <summary>Starts to read the best size, and also the larger ones, in case the picture is in a growing dialog.</summary>
    void StartReading(StoredPicture best, float scale, float maxDensity)
    {
        float densitySoon = SizeFor(scale * GrowthOfDialogs, maxDensity).Density;
        for (int i = 0; i < StoredSizes.Count; i++)
        {
            var stored = StoredSizes[i];
            bool isNeededSoon = stored.Density >= best.Density && stored.Density <= densitySoon;
            if (isNeededSoon) stored.Page.StartReading();
        }
    }
}

/// <summary>One stored size of a picture.</summary>
/// <param name="Source">The part of the page that it fills, in the page's pixels.</param>
/// <param name="Density">How many stored pixels there are for one pixel of the picture.</param>
sealed record StoredPicture(PicturePage Page, SKRect Source, float Density);
