using SkiaSharp;

namespace Tavrin.Base.Utility;

public static class ColoredLog
{
    /// <summary>
    /// Writes a message with the name of its class to the log. The colour is written as a tag for consoles that understand it.
    /// </summary>
    public static void Log<T>(string message, SKColor colour) =>
        Run.Current.Note($"<color=#{colour.Red:X2}{colour.Green:X2}{colour.Blue:X2}><{typeof(T).Name}>: {message}</color>");
}
