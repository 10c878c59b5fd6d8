namespace Wemble.Level;

/// <summary>The currency that the player collects in levels for a running event.</summary>
public sealed class CurrencyInfoModel
{
    /// <summary>Whether levels drop the currency now.</summary>
    public bool IsActive { get; set; }
    public Picture? Sprite { get; set; }
}
