using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Shop;

/// <summary>A small card with a coin pack. Some packs also hold infinite hearts.</summary>
public class ShopItem_Single : ShopItem_V2
{
    public static ShopItem_V2 Make(ShopItemModel_V2 product)
    {
        var card = Part("single", new ShopItem_Single()).Size(SingleWidth, Height);
        card.Config(product);
        return card;
    }

    protected override Component Build()
    {
        var product = GetModel();
        int heartMinutes = product.rewards.FindLast(reward => reward.type == RewardType.InfiniteHeart)?.value ?? 0;
        string picture = product.Picture;
        bool isSingleCoin = picture == "coin";  // the pack has no picture of its own
        return Layers(
            Icon("shop-coin-card"),
            Icon(picture, isSingleCoin ? 150 : 230).At(.5f, 0, 0, isSingleCoin ? 56 : 16),
            product.Coins is { } coins ? Text(Digits(coins)).Sized(48).OneLine().Size(240, 56).At(.5f, 0, 0, 212) : null,
            heartMinutes > 0 ? Hearts(heartMinutes) : null,
            PriceButton(250, 80).At(.5f, 1, 0, -22)).Size(SingleWidth, Height);
    }

    static Component Hearts(int minutes) => Column(-14,
        Icon("heart-infinite", 84),
        WhiteText($"{Digits(minutes / 60)} {LocalizationTerms.General.Utils.Time.Hour}", 30, ButtonLook.Danger.Outline))
        .At(1, 0, 10, 30).Named("hearts");
}
