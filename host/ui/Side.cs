namespace Wemble.Host;

/// <summary>A horizontal alignment. Start is the side where reading begins: left in English, right in Persian.</summary>
public enum Side { Start, Middle, End, Left, Right }
