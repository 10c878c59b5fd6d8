using System.Numerics;
using System.Runtime.InteropServices;
using SkiaSharp;

namespace Wemble.Host;

/// <summary>Pictures of one page that follow each other, drawn by one call: their tint and alpha are the colours of their corners.</summary>
sealed unsafe partial class PictureBatch : IDisposable
{
    const int MostCorners = 6 * 512;

    /// <summary>Corners stand on fractions of a pixel that a card tells apart: the same wherever on a sheet they land.</summary>
    const float Steps = 128;

    readonly SKPaint paint = new();
    readonly Vector2[] places = new Vector2[MostCorners], sources = new Vector2[MostCorners];
    readonly SKColor[] colours = new SKColor[MostCorners];
    SKCanvas canvas = null!;
    SKMatrix onto;
    SKShader? page;
    SKBlendMode blend;
    int count;

    public static bool CanDraw(in DrawParameters form) => form.Kind == DrawCommandKind.Picture && form.Overlay.Alpha == 0;

    public void Begin(SKCanvas on, in SKMatrix toCanvas) => (canvas, onto) = (on, toCanvas);

    public void Add(in DrawParameters form, SKShader ofPage)
    {
        if (ofPage != page || form.Blend != blend || count == MostCorners) Draw();
        (page, blend) = (ofPage, form.Blend);
        foreach (int corner in (ReadOnlySpan<int>)[0, 1, 2, 2, 1, 3])
        {
            places[count] = Vector2.Round(Vector2.Transform(Corner(form.Target, corner), form.Transform) * Steps) / Steps;
            sources[count] = Corner(form.Source, corner);
            colours[count++] = form.Colour;
        }
    }

    static Vector2 Corner(in SKRect of, int number) => new(number % 2 == 0 ? of.Left : of.Right, number < 2 ? of.Top : of.Bottom);

    public void Draw()
    {
        if (count == 0) return;
        (paint.Shader, paint.BlendMode) = (page, blend);
        canvas.SetMatrix(onto);
        fixed (Vector2* at = places, from = sources)
        fixed (SKColor* tints = colours)
        {
            nint corners = MakeVertices((int)SKVertexMode.Triangles, count, at, from, tints, 0, null);
            DrawVertices(canvas.Handle, corners, (int)SKBlendMode.Modulate, paint.Handle);
            ReleaseVertices(corners);
        }
        (paint.Shader, page, count) = (null, null, 0);  // a page that is let go must not live on in the paint
    }

    public void Dispose() => paint.Dispose();

    // PERF: the library's own way wants arrays of the exact length and makes an object for each call: garbage in every frame.
    [LibraryImport("libSkiaSharp", EntryPoint = "sk_vertices_make_copy")]
    private static partial nint MakeVertices(int mode, int count, void* places, void* sources, void* colours, int indexCount, void* indices);

    [LibraryImport("libSkiaSharp", EntryPoint = "sk_canvas_draw_vertices")]
    private static partial void DrawVertices(nint canvas, nint vertices, int blend, nint paint);

    [LibraryImport("libSkiaSharp", EntryPoint = "sk_vertices_unref")]
    private static partial void ReleaseVertices(nint vertices);
}
