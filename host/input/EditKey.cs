namespace Wemble.Host;

/// <summary>
/// The keys that the game uses. Letters that the player types come as text instead. <see cref="Back"/> is Escape. W, A, S and D mean the
/// positions of these keys on the keyboard, whichever letters the player's keyboard has there.
/// </summary>
public enum EditKey
{
    Back, Enter, Backspace, Delete, Left, Right, Home, End, Tab, SelectAll, Copy, Cut, Paste,
    Up, Down, Space, F12, Plus, Minus, W, A, S, D,
}
