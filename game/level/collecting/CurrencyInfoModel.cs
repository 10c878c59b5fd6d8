namespace Wemble.Level;

/// <summary>What the running event collects in levels. Off until an event switches it on.</summary>
public sealed class CurrencyInfoModel
{
    public bool IsActive { get; set; }
    public Picture? Sprite { get; set; }
}
