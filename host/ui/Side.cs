namespace Wemble.Host;

/// <summary>A side as readers see it: <see cref="Start"/> is left in English and right in Persian.</summary>
public enum Side { Start, Middle, End }
