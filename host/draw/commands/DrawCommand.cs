using System.Numerics;
using System.Runtime.InteropServices;
using SkiaSharp;

namespace Wemble.Host;

enum DrawCommandKind
{
    /// <summary>A picture whose edges need no smoothing, because it has transparent pixels around it or stands upright.</summary>
    Picture,
    SmoothedPicture,

    /// <summary>A picture whose ends keep their shape when it is stretched: a panel, button or ribbon.</summary>
    Stretched,
    Text,
    Area,
    Line,

    /// <summary>Makes everything in the current layer transparent outside an oval, with a soft edge.</summary>
    EraseOutsideOval,

    /// <summary>A colour over the whole view, perhaps with holes.</summary>
    Overlay,

    /// <summary>Begins a group of commands that are visible only inside an area. It ends with <see cref="End"/>.</summary>
    Clip,

    /// <summary>Begins a group of commands that fade like a single picture. It ends with <see cref="End"/>.</summary>
    Layer,
    End,
}

/// <summary>
/// One recorded call of the <see cref="Painter"/>. All positions are in pixels of the world. When the view is dragged, those of the world's
/// things stay the same.
/// </summary>
struct DrawCommand
{
    public DrawParameters Parameters;

    /// <summary>The command changes no pixels outside of this area.</summary>
    public SKRectI Bounds;
    public PicturePage? Page;

    /// <summary>A picture that is stretched, a text or a shape.</summary>
    public object? Content;

    /// <summary>For an overlay, the index of its first hole.</summary>
    public int FirstHole;

    /// <summary>For an overlay, the number of its holes. For a clip or a layer, the number of commands up to its end.</summary>
    public int Count;

    /// <summary>Whether this is an opaque picture that fills the whole view, so that nothing behind it is visible.</summary>
    public readonly bool CoversView(SKRectI view)
    {
        if (!Bounds.Contains(view)) return false;
        if (Parameters is not { Kind: DrawCommandKind.Picture, Blend: SKBlendMode.SrcOver, Colour.Alpha: 255 }) return false;
        return Page!.IsOpaque && CommandRenderer.ToSkia(Parameters.Transform).MapRect(Parameters.Target).Contains(view);
    }
}

/// <summary>
/// Everything that decides which pixels a command produces. Two commands with the same hash look the same, so their pixels needn't be drawn
/// again. If something were missing here, old pixels would stay on the screen.
/// </summary>
[StructLayout(LayoutKind.Sequential)]
struct DrawParameters
{
    /// <summary>Stands for the page, text, shape or holes that are drawn. Different contents have different numbers.</summary>
    public ulong ContentNumber;
    public DrawCommandKind Kind;
    public SKBlendMode Blend;

    /// <summary>From the coordinates of <see cref="Target"/> to pixels of the world.</summary>
    public Matrix3x2 Transform;

    /// <summary>The part of the page that is drawn.</summary>
    public SKRect Source;

    /// <summary>The area that is filled.</summary>
    public SKRect Target;
    public SKColor Colour;

    /// <summary>A colour that covers a picture.</summary>
    public SKColor PictureOverlay;

    /// <summary>
    /// The width of a line or outline. Other commands keep their <see cref="CornerRadius"/> or <see cref="Density"/> here. A float
    /// would leave unused bytes at the end, which the hash would include.
    /// </summary>
    public double Width;

    /// <summary>The radius of a filled area's corners.</summary>
    public float CornerRadius { readonly get => (float)Width; set => Width = value; }

    /// <summary>The density of a stretched picture.</summary>
    public float Density { readonly get => (float)Width; set => Width = value; }

    public readonly ulong Hash => Hashes.Of(0, this);
}

/// <summary>
/// Calculates hashes of 64 bits. With the usual 32 bits, two different parts of the screen would sometimes have the same hash, and one of
/// them would not be drawn.
/// </summary>
static class Hashes
{
    public static ulong Mix(ulong hash, ulong value)
    {
        hash = (hash ^ value) * 0x9E3779B97F4A7C15 + 0x632BE59BD9B4E019;
        return hash ^ hash >> 29;
    }

    public static ulong Of<T>(ulong hash, in T value) where T : unmanaged
    {
        foreach (uint word in MemoryMarshal.Cast<T, uint>(new ReadOnlySpan<T>(in value))) hash = Mix(hash, word);
        return hash;
    }
}
