using SkiaSharp;

namespace Tavrin.Base.Utility;

public static class ColoredLog
{
    /// <summary>Names who says it, in a colour for consoles that show it.</summary>
    public static void Log<T>(string message, SKColor colour) =>
        Run.Current.Note($"<color=#{colour.Red:X2}{colour.Green:X2}{colour.Blue:X2}><{typeof(T).Name}>: {message}</color>");
}
