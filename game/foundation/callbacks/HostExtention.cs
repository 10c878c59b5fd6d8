namespace Wemble.Foundation;

/// <summary>
/// Runs callbacks later. They are started as routines of a component: if its object is inactive, nothing happens. Also contains checks of
/// texts that players type.
/// </summary>
public static class HostExtention
{
    /// <summary>Runs the callback after some seconds of game time. With 0 seconds it runs in a later frame, not at once.</summary>
    /// <returns>The routine, or null if the component's object is inactive. Then the callback never runs.</returns>
    public static Routine? DelayCallback(this Component host, float seconds, Action? callback) =>
        BeginIfActive(host, After(Wait.Seconds(seconds), callback));

    /// <summary>
    /// Runs the callback at the end of a frame: with 1 at the end of this one, with 2 at the end of the next. With 0 it runs at once.
    /// </summary>
    public static void DelayCallback(this Component host, int frames, Action? callback) =>
        BeginIfActive(host, AfterFrames(frames, callback));

    /// <summary>Runs the callback as soon as the condition is true. It is checked once in every frame.</summary>
    public static Routine? ConditionalDelayCallBack(this Component host, Func<bool> condition, Action? callback) =>
        BeginIfActive(host, After(Wait.Until(condition), callback));

    static Routine? BeginIfActive(Component host, IEnumerator<Wait> steps)
    {
        bool isActive = !host.IsGone && host.Object.ActiveInTree;
        return isActive ? host.Begin(steps) : null;
    }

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

    /// <summary>Replaces double quotes by single ones.</summary>
    public static string CleanFromCode(this string text) => text.Replace('"', '\'');

    /// <summary>Replaces the Arabic letter yeh by the Persian one, which looks the same.</summary>
    public static string CleanForPersian(this string text) => text.Replace('\u064A', '\u06CC');

    public static bool HasContent(this string? text, int minimum) => !string.IsNullOrEmpty(text) && text.Length >= minimum;

    /// <summary>Whether the text consists only of letters, digits and spaces. False for an empty text.</summary>
    public static bool IsLetterOrDigit(this string? text) =>
        !string.IsNullOrEmpty(text) && text.All(c => c == ' ' || char.IsLetter(c) || char.IsDigit(c));
}
