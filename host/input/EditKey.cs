namespace Wemble.Host;

/// <summary>
/// Keys with a meaning; letters come as text. <see cref="Back"/> is Escape. W, A, S and D are the keys at these places, whatever
/// is written on them.
/// </summary>
public enum EditKey
{
    Back, Enter, Backspace, Delete, Left, Right, Home, End, Tab, SelectAll, Copy, Cut, Paste,
    Up, Down, Space, F12, Plus, Minus, W, A, S, D,
}
