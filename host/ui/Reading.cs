namespace Wemble.Host;

/// <summary>The run's direction of reading. The localization sets it; screens and texts mirror themselves by it.</summary>
public sealed class Reading
{
    bool rightToLeft;

    public event Action Changed = () => { };

    /// <summary>Parts are placed from the right; not on a canvas that keeps to the left, while that is laid out.</summary>
    internal bool Mirrors => rightToLeft && !KeepsLeft;
    internal bool KeepsLeft { get; set; }

    public bool RightToLeft
    {
        get => rightToLeft;
        set
        {
            if (rightToLeft == value) return;
            rightToLeft = value;
            Changed();
        }
    }
}
