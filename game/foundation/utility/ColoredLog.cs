using SkiaSharp;

namespace Tavrin.Base.Utility;

public static class ColoredLog
{
    /// <summary>
    /// Writes a message to the log, after the name of the type T. The colour is written as a tag for consoles that understand it.
    /// </summary>
    public static void Log<T>(string message, SKColor colour) =>
        Run.Current.Note($"<color=#{colour.Red:X2}{colour.Green:X2}{colour.Blue:X2}><{typeof(T).Name}>: {message}</color>");
}
