using SkiaSharp;

namespace Wemble.ContentBuilder;

/// <summary>
/// The pixels of a picture, row by row. Each has four bytes: red, green, blue and alpha. The colours are already multiplied with the alpha.
/// </summary>
sealed record Pixels(int Width, int Height, byte[] Bytes)
{
    /// <summary>From this alpha on, a pixel counts as opaque. Because of rounding, the renderer doesn't always reach 255.</summary>
    const byte OpaqueAlpha = 250;

    public bool IsOpaque
    {
        get
        {
            for (int i = 3; i < Bytes.Length; i += 4)
            {
                if (Bytes[i] < OpaqueAlpha) return false;
            }
            return true;
        }
    }

    /// <summary>Returns the picture at half its width and height. Each new pixel is the average of four.</summary>
    public Pixels Half()
    {
        var half = new Pixels(Width / 2, Height / 2, new byte[Width / 2 * (Height / 2) * 4]);
        for (int y = 0; y < half.Height; y++)
        {
            var upperRow = Bytes.AsSpan(y * 2 * Width * 4, Width * 4);
            var lowerRow = Bytes.AsSpan((y * 2 + 1) * Width * 4, Width * 4);
            var row = half.Bytes.AsSpan(y * half.Width * 4, half.Width * 4);
            for (int x = 0; x < half.Width; x++)
            {
                // Each pixel has four bytes: red, green, blue and alpha.
                for (int colour = 0; colour < 4; colour++)
                {
                    int left = x * 2 * 4 + colour;
                    int right = left + 4;
                    int sum = upperRow[left] + upperRow[right] + lowerRow[left] + lowerRow[right];
                    row[x * 4 + colour] = (byte)((sum + 2) / 4);  // + 2 rounds to the nearest number
                }
            }
        }
        return half;
    }

    /// <summary>
    /// Returns the smallest area that contains all visible pixels. Its edges are even numbers, so that it can be halved. Empty if nothing
    /// is visible.
    /// </summary>
    public SKRectI FindDrawnArea()
    {
        int left = Width, top = Height, right = 0, bottom = 0;
        for (int y = 0; y < Height; y++)
        {
            for (int x = 0; x < Width; x++)
            {
                byte alpha = Bytes[(y * Width + x) * 4 + 3];
                if (alpha == 0) continue;
                left = Math.Min(left, x);
                right = Math.Max(right, x + 1);
                top = Math.Min(top, y);
                bottom = y + 1;
            }
        }
        if (right == 0) return SKRectI.Empty;
        return new(left & ~1, top & ~1, (right + 1) & ~1, (bottom + 1) & ~1);  // & ~1 rounds down to an even number
    }

    /// <summary>Returns the bytes of a part of the picture.</summary>
    /// <param name="area">The part, in pixels of the normal size.</param>
    /// <param name="scale">How many pixels this picture has for each pixel of the normal size, in each direction.</param>
    public byte[] Crop(SKRectI area, float scale)
    {
        int left = (int)(area.Left * scale), top = (int)(area.Top * scale);
        int width = (int)(area.Width * scale), height = (int)(area.Height * scale);
        if (width == Width && height == Height) return Bytes;
        byte[] cropped = new byte[width * height * 4];  // four bytes a pixel
        for (int y = 0; y < height; y++)
            Bytes.AsSpan(((top + y) * Width + left) * 4, width * 4).CopyTo(cropped.AsSpan(y * width * 4));
        return cropped;
    }
}
