namespace Wemble.Level;

/// <summary>A level that can't be played, with the reason.</summary>
public sealed class BrokenLevelException(string reason) : Exception(reason);
