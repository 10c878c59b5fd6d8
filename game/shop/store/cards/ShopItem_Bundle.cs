using System.Numerics;
using Wemble.Inventory;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Shop;

/// <summary>A wide card with a bundle: a picture with the coins on one side, the other rewards and the price on the other.</summary>
public sealed class ShopItem_Bundle : ShopItem_V2
{
    const int NichePictureCount = 6;
    const float TextWidth = 298;

    protected override Vector3 GlintOffset => new(Run.Get<Reading>().RightToLeft ? 152 : -152, 30, 0);

    public static ShopItem_V2 Make(ShopItemModel_V2 product)
    {
        var card = Part("bundle", new ShopItem_Bundle()).Size(WideWidth, Height);
        card.Config(product);
        return card;
    }

    protected override Component Build()
    {
        var product = GetModel();
        return Layers(
            Niche(product).At(0, 0, 14, 12),
            Text(Product.Translate(product.name)).Sized(38).OneLine().Size(TextWidth, 52).At(1, 0, -14, 20),
            Rewards(product).Size(TextWidth, 184).At(1, 0, -14, 72),
            PriceButton(TextWidth - 6, 88).At(1, 1, -17, -24),
            product.isBestSeller ? Tag("shop-tag-best", LocalizationTerms.General.Popup.ShopBundlePopup.BestSeller) : null,
            product.isMostValued ? MostValuedTag(product) : null)
            .Size(WideWidth, Height).On("shop-card");
    }

    /// <summary>If the card also has the tag for the best seller, this one hangs below it.</summary>
    static Component MostValuedTag(ShopItemModel_V2 product) =>
        Tag("shop-tag-value", LocalizationTerms.General.Popup.ShopBundlePopup.MostValued).At(0, 0, -8, product.isBestSeller ? 40 : -14);

    /// <summary>Makes the painted niche with the product's picture, and the number of coins below.</summary>
    static Component Niche(ShopItemModel_V2 product) => Layers(
        Icon($"shop-niche-{Math.Clamp(product.id, 1, NichePictureCount)}"),
        Icon(product.Picture, 264).At(.5f, 0, 0, 34),
        product.Coins is { } coins
            ? Row(12, Icon("coin", 54), WhiteText(Digits(coins), 48, Theme.Ink)).Size(250, 64).At(.5f, 1, 0, -14)
            : null).Size(280, 340);

    /// <summary>Shows the hearts, boosters and tools in two rows. If their number is odd, the lower row is longer.</summary>
    static Component Rewards(ShopItemModel_V2 product)
    {
        var rewards = product.Goods.Where(IsShown).ToArray();
        int upperCount = rewards.Length / 2;
        return Layers(Column(2,
            Row(8, Each(rewards[..upperCount], item => Reward(item, 60))),
            Row(8, Each(rewards[upperCount..], item => Reward(item, 60)))));

        // The types after Coin, up to InfiniteHeart, are the tools, the boosters and infinite hearts.
        static bool IsShown(RewardItem item) => item.Value > 0 && item.Type is > RewardType.Coin and <= RewardType.InfiniteHeart;
    }
}
