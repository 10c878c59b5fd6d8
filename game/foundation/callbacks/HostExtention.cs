namespace Wemble.Foundation;

/// <summary>Runs something later, as long as the host component's object is active. Also checks of what players type.</summary>
public static class HostExtention
{
    /// <summary>After scaled seconds; with 0 still in a later frame. Null and nothing at all where the host is inactive.</summary>
    public static Routine? DelayCallback(this Component host, float seconds, Action? callback) => BeginWhereActive(host, After(Wait.Seconds(seconds), callback));

    /// <summary>After the n-th end of a frame; with 0 or less inside the call.</summary>
    public static void DelayCallback(this Component host, int frames, Action? callback) => BeginWhereActive(host, AfterFrames(frames, callback));

    /// <summary>As soon as the condition holds; it is asked once a frame.</summary>
    public static Routine? ConditionalDelayCallBack(this Component host, Func<bool> condition, Action? callback) =>
        BeginWhereActive(host, After(Wait.Until(condition), callback));

    static Routine? BeginWhereActive(Component host, IEnumerator<Wait> steps) => !host.IsGone && host.Object.ActiveInTree ? host.Begin(steps) : null;

    static IEnumerator<Wait> After(Wait wait, Action? callback)
    {
        yield return wait;
        callback?.Invoke();
    }

    static IEnumerator<Wait> AfterFrames(int frames, Action? callback)
    {
        for (int i = 0; i < frames; i++) yield return Wait.EndOfFrame;
        callback?.Invoke();
    }

    public static string CleanFromCode(this string text) => text.Replace('"', '\'');

    /// <summary>The Arabic yeh looks like the Persian one; only the latter is kept.</summary>
    public static string CleanForPersian(this string text) => text.Replace('\u064A', '\u06CC');

    public static bool HasContent(this string? text, int minimum) => !string.IsNullOrEmpty(text) && text.Length >= minimum;

    /// <summary>Only letters, decimal digits and plain blanks.</summary>
    public static bool IsLetterOrDigit(this string? text) => !string.IsNullOrEmpty(text) && text.All(c => c == ' ' || char.IsLetter(c) || char.IsDigit(c));
}
