namespace Wemble.Level;

/// <summary>The currency that the player collects in levels for a running event. Not active while there is no such event.</summary>
public sealed class CurrencyInfoModel
{
    public bool IsActive { get; set; }
    public Picture? Sprite { get; set; }
}
