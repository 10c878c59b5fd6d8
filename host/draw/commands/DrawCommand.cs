using System.Numerics;
using System.Runtime.InteropServices;
using SkiaSharp;

namespace Wemble.Host;

enum DrawCommandKind
{
    /// <summary>A picture whose edges need no smoothing: they are clear, or it is a background.</summary>
    Picture,
    SmoothedPicture,
    Stretched,
    Text,
    Area,
    Line,
    SoftOval,
    Overlay,

    /// <summary>These two hold for all strokes up to their <see cref="End"/>.</summary>
    Clip,
    Layer,
    End,
}

/// <summary>One thing that the painter was asked for, in pixels of the world.</summary>
struct DrawCommand
{
    public DrawParameters Parameters;

    /// <summary>No pixel outside is touched.</summary>
    public SKRectI Bounds;
    public PicturePage? Page;

    /// <summary>The picture that stretches, the words or the shape.</summary>
    public object? Content;

    /// <summary>For a veil its holes; for a cut or layer <see cref="Count"/> is the number of strokes up to its end.</summary>
    public int FirstHole, Count;

    /// <summary>Nothing behind it shines through anywhere in the view.</summary>
    public readonly bool CoversView(SKRectI view) =>
        Bounds.Contains(view) && Parameters is { Kind: DrawCommandKind.Picture, Blend: SKBlendMode.SrcOver, Colour.Alpha: 255 }
        && Page!.IsOpaque && CommandRenderer.ToSkia(Parameters.Transform).MapRect(Parameters.Target).Contains(view);
}

/// <summary>All that decides a stroke's pixels, and nothing else: what is missing here would leave stale pixels on the screen.</summary>
[StructLayout(LayoutKind.Sequential)]
struct DrawParameters
{
    /// <summary>Stands for the stroke's page, words, shape or holes.</summary>
    public ulong ContentNumber;
    public DrawCommandKind Kind;
    public SKBlendMode Blend;
    public Matrix3x2 Transform;
    public SKRect Source, Target;
    public SKColor Colour, Overlay;

    /// <summary>Of a line or the edge of words; the radius of corners; the density of what stretches.</summary>
    public double Width;

    public readonly ulong Hash => Hashes.Of(0, this);
}

/// <summary>Sixty-four bits: with the usual thirty-two, two different cells would look alike every few evenings.</summary>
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
