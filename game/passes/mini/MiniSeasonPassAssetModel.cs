namespace Wemble.Passes;

/// <summary>The pictures of the pass's pack. The chest ships with the game: left gifts are handed over without the pack too.</summary>
public sealed class MiniSeasonPassAssetModel
{
    public sealed record RewardAssetModel(string bigPrizeSprite = "mini-big-prize", string chestSprite = "mini-chest");

    public string premiumCardSprite = "mini-card-premium", freeCardSprite = "mini-card-free", specialCardSprite = "mini-card-special";
    public RewardAssetModel rewardAssetModel = new();

    public string CardOf(MiniSeasonPassCardType type) => type switch
    {
        MiniSeasonPassCardType.Free => freeCardSprite,
        MiniSeasonPassCardType.Premium => premiumCardSprite,
        _ => specialCardSprite,
    };
}
