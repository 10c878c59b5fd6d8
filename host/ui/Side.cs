namespace Wemble.Host;

/// <summary>Start is where reading begins: left in English, right in Persian.</summary>
public enum Side { Start, Middle, End, Left, Right }
