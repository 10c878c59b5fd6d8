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
        return Face(product.Picture, product.Coins, heartMinutes);
    }

    Component Face(string picture, int? coins, int heartMinutes) => Layers(
        Icon("shop-coin-card"),
        Icon(picture, picture == "coin" ? 150 : 230).At(.5f, 0, 0, picture == "coin" ? 56 : 16),
        coins == null ? null : Text(Digits(coins.Value)).Sized(48).OneLine().Size(240, 56).At(.5f, 0, 0, 212),
        heartMinutes <= 0 ? null : Column(-14,
            Icon("heart-infinite", 84),
            WhiteText($"{Digits(heartMinutes / 60)} {LocalizationTerms.General.Utils.Time.Hour}", 30, ButtonLook.Danger.Outline))
            .At(1, 0, 10, 30).Named("hearts"),
        PriceButton(250, 80).At(.5f, 1, 0, -22)).Size(SingleWidth, Height);
}
