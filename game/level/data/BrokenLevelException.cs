namespace Wemble.Level;

/// <summary>Thrown for a level that can't be played. The message tells level designers why.</summary>
public sealed class BrokenLevelException(string reason) : Exception(reason);
