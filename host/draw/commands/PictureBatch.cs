using System.Numerics;
using System.Runtime.InteropServices;
using SkiaSharp;

namespace Wemble.Host;

/// <summary>
/// PERF: draws successive pictures of the same page with a single call, as triangles. Their tints and alphas are given as the colours of
/// the corners.
/// </summary>
sealed unsafe partial class PictureBatch : IDisposable
{
    /// <summary>Each picture consists of two triangles, so it needs six corners.</summary>
    const int MaxCorners = 6 * 512;

    /// <summary>Corners are rounded to this fraction of a pixel, which graphics cards can represent.</summary>
    const float StepsPerPixel = 128;

    readonly SKPaint paint = new();
    readonly Vector2[] targetCorners = new Vector2[MaxCorners], sourceCorners = new Vector2[MaxCorners];
    readonly SKColor[] colours = new SKColor[MaxCorners];
    SKCanvas canvas = null!;
    SKMatrix toCanvas;
    SKShader? pageShader;
    SKBlendMode blend;
    int cornerCount;

    /// <summary>Pictures that need smoothed edges or an overlay must be drawn one by one.</summary>
    public static bool CanDraw(in DrawParameters parameters) =>
        parameters.Kind == DrawCommandKind.Picture && parameters.PictureOverlay.Alpha == 0;

    public void Begin(SKCanvas canvas, in SKMatrix toCanvas)
    {
        this.canvas = canvas;
        this.toCanvas = toCanvas;
    }

    /// <summary>Adds a picture. If it can't be drawn together with those before it, they are drawn first.</summary>
    /// <param name="shader">The shader of the picture's page.</param>
    public void Add(in DrawParameters parameters, SKShader shader)
    {
        if (shader != pageShader || parameters.Blend != blend || cornerCount == MaxCorners) DrawAdded();
        pageShader = shader;
        blend = parameters.Blend;
        foreach (int corner in (ReadOnlySpan<int>)[0, 1, 2, 2, 1, 3])  // two triangles
        {
            var target = Vector2.Transform(CornerOf(parameters.Target, corner), parameters.Transform);
            // Graphics cards would round these positions too, but not always in the same way.
            targetCorners[cornerCount] = Vector2.Round(target * StepsPerPixel) / StepsPerPixel;
            sourceCorners[cornerCount] = CornerOf(parameters.Source, corner);
            colours[cornerCount] = parameters.Colour;
            cornerCount++;
        }
    }

    /// <param name="number">0 and 1 are the upper corners, 2 and 3 the lower ones.</param>
    static Vector2 CornerOf(in SKRect area, int number) =>
        new(number % 2 == 0 ? area.Left : area.Right, number < 2 ? area.Top : area.Bottom);

    /// <summary>
    /// Draws the pictures that were added since the last call. PERF: calls the drawing library's native functions directly. Its C# method
    /// needs arrays of the exact length, and would make garbage in every frame.
    /// </summary>
    public void DrawAdded()
    {
        if (cornerCount == 0) return;
        paint.Shader = pageShader;
        paint.BlendMode = blend;
        canvas.SetMatrix(toCanvas);
        fixed (Vector2* targets = targetCorners, sources = sourceCorners)
        fixed (SKColor* tints = colours)
        {
            nint vertices = MakeVertices((int)SKVertexMode.Triangles, cornerCount, targets, sources, tints, 0, null);
            // Modulate multiplies the pictures' colours with the tints. The paint's own mode then blends the result with the canvas.
            DrawVertices(canvas.Handle, vertices, (int)SKBlendMode.Modulate, paint.Handle);
            ReleaseVertices(vertices);
        }
        paint.Shader = null;  // so that the paint doesn't keep the pictures in memory
        pageShader = null;
        cornerCount = 0;
    }

    public void Dispose() => paint.Dispose();

    [LibraryImport("libSkiaSharp", EntryPoint = "sk_vertices_make_copy")]
    private static partial nint MakeVertices(
        int mode, int count, void* targets, void* sources, void* colours, int indexCount, void* indices);

    [LibraryImport("libSkiaSharp", EntryPoint = "sk_canvas_draw_vertices")]
    private static partial void DrawVertices(nint canvas, nint vertices, int blend, nint paint);

    [LibraryImport("libSkiaSharp", EntryPoint = "sk_vertices_unref")]
    private static partial void ReleaseVertices(nint vertices);
}
