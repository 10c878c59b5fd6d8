using SkiaSharp;

namespace Wemble.ContentBuilder;

/// <summary>A plain field of colours, multiplied with their alpha, four bytes each.</summary>
sealed record Pixels(int Width, int Height, byte[] Bytes)
{
    /// <summary>Rounding in the renderer may take a hair from what is solid.</summary>
    const byte Solid = 250;

    public bool IsOpaque
    {
        get
        {
            for (int i = 3; i < Bytes.Length; i += 4)
                if (Bytes[i] < Solid) return false;
            return true;
        }
    }

    /// <summary>Half as wide and high: each pixel is the mean of four.</summary>
    public Pixels Half()
    {
        var half = new Pixels(Width / 2, Height / 2, new byte[Width / 2 * (Height / 2) * 4]);
        for (int y = 0; y < half.Height; y++)
        {
            var upper = Bytes.AsSpan(y * 2 * Width * 4, Width * 4);
            var lower = Bytes.AsSpan((y * 2 + 1) * Width * 4, Width * 4);
            var row = half.Bytes.AsSpan(y * half.Width * 4, half.Width * 4);
            for (int x = 0; x < row.Length; x++)
            {
                int i = (x & ~3) * 2 + (x & 3);
                row[x] = (byte)((upper[i] + upper[i + 4] + lower[i] + lower[i + 4] + 2) / 4);
            }
        }
        return half;
    }

    /// <summary>The smallest box around all that is seen, with even edges.</summary>
    public SKRectI Filled()
    {
        int left = Width, top = Height, right = 0, bottom = 0;
        for (int y = 0; y < Height; y++)
        {
            for (int x = 0; x < Width; x++)
            {
                if (Bytes[(y * Width + x) * 4 + 3] == 0) continue;
                left = Math.Min(left, x);
                right = Math.Max(right, x + 1);
                top = Math.Min(top, y);
                bottom = y + 1;
            }
        }
        return right == 0 ? SKRectI.Empty : new(left & ~1, top & ~1, right + 1 & ~1, bottom + 1 & ~1);
    }

    /// <param name="density">Pixels of this field for one unit of the box.</param>
    public byte[] Cut(SKRectI box, float density)
    {
        int left = (int)(box.Left * density), top = (int)(box.Top * density), width = (int)(box.Width * density), height = (int)(box.Height * density);
        if ((width, height) == (Width, Height)) return Bytes;
        byte[] cut = new byte[width * height * 4];
        for (int y = 0; y < height; y++)
            Bytes.AsSpan(((top + y) * Width + left) * 4, width * 4).CopyTo(cut.AsSpan(y * width * 4));
        return cut;
    }
}
