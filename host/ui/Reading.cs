namespace Wemble.Host;

/// <summary>The run's direction of reading. The localization sets it; screens and texts mirror themselves by it.</summary>
public sealed class Reading
{
    bool rightToLeft;

    public event Action Changed = () => { };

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
