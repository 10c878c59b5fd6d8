using Wemble.Foundation;
using Wemble.LiveOps.Collectors;
using Wemble.Tournaments;

namespace Wemble.Events;

/// <summary>A neighbour's letter, as the server sends it. SAVE: the names, and the key of the last one claimed.</summary>
public sealed class DynamicLetterModel : LiveOpsDataModel<DynamicLetterModel>
{
    public int MinimumRequiredLevel, EventId, CoinAmount;
    public string AdjustToken = "", Title = "", TextContent = "", GiftCode = "", WebPageLink = "";
    public RewardType RewardType;

    public override string GetKey() => "DynamicLetter";

    public override void SetLiveOpsDataModel(DynamicLetterModel? sent)
    {
        if (sent == null) return;
        (MinimumRequiredLevel, EventId, RewardType, CoinAmount) = (sent.MinimumRequiredLevel, sent.EventId, sent.RewardType, sent.CoinAmount);
        (AdjustToken, Title, TextContent, GiftCode, WebPageLink) = (sent.AdjustToken, sent.Title, sent.TextContent, sent.GiftCode, sent.WebPageLink);
    }
}
