namespace Wemble.Passes;

/// <summary>
/// The names of the mini pass's pictures. They come in a pack that is downloaded. The chest ships with the game, because the dialog at the
/// end of the pass needs it even without the pack.
/// </summary>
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
