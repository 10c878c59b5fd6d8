namespace Wemble.Ui;

/// <summary>The side of a speech bubble on which its tail points to the speaker. Start and end follow the direction of reading.</summary>
public enum Tail { None, Up, DownStart, DownEnd, Start, End }
