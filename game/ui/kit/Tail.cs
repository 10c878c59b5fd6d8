namespace Wemble.Ui;

/// <summary>Where a speech bubble points to who speaks.</summary>
public enum Tail { None, Up, DownStart, DownEnd, Start, End }
