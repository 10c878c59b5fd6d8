namespace Wemble.Events;

/// <summary>
/// A sponsor's letter, as the server sends it. GiftCode isn't shown. SAVE: don't rename, because the server uses these names.
/// </summary>
public sealed class DynamicLetterModel
{
    public int MinimumRequiredLevel, EventId, CoinAmount;
    public string AdjustToken = "", Title = "", TextContent = "", GiftCode = "", WebPageLink = "";
    public RewardType RewardType;
}
