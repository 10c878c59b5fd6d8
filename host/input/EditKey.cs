namespace Wemble.Host;

/// <summary>Keys with a meaning; letters come as text. <see cref="Back"/> is Escape.</summary>
public enum EditKey { Back, Enter, Backspace, Delete, Left, Right, Home, End, Tab, SelectAll, Copy, Cut, Paste }
