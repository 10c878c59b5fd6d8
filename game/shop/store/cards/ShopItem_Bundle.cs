using System.Numerics;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Shop;

public sealed class ShopItem_Bundle : ShopItem_V2
{
    const int Niches = 6;
    const float Words = 298;

    protected override Vector3 GlintPlace => new(Run.Get<Reading>().RightToLeft ? 152 : -152, 30, 0);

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
            Text(Product.Words(product.name)).Sized(38).OneLine().Size(Words, 52).At(1, 0, -14, 20),
            Things(product).Size(Words, 184).At(1, 0, -14, 72),
            PriceButton(Words - 6, 88).At(1, 1, -17, -24),
            product.isBestSeller ? Tag("shop-tag-best", LocalizationTerms.General.Popup.ShopBundlePopup.BestSeller) : null,
            product.isMostValued ? Tag("shop-tag-value", LocalizationTerms.General.Popup.ShopBundlePopup.MostValued).At(0, 0, -8, product.isBestSeller ? 40 : -14) : null)
            .Size(WideWidth, Height).On("shop-card");
    }

    static Component Niche(ShopItemModel_V2 product) => Layers(
        Icon($"shop-niche-{Math.Clamp(product.id, 1, Niches)}"),
        Icon(product.Picture, 264).At(.5f, 0, 0, 34),
        product.Coins is { } coins ? Row(12, Icon("coin", 54), WhiteText(Digits(coins), 48, Theme.Ink)).Size(250, 64).At(.5f, 1, 0, -14) : null).Size(280, 340);

    /// <summary>In two rows, the shorter above.</summary>
    static Component Things(ShopItemModel_V2 product)
    {
        var things = product.Goods.Where(item => item.Value > 0 && item.Type is > RewardType.Coin and <= RewardType.InfiniteHeart).ToArray();
        int above = things.Length / 2;
        return Layers(Column(2, Row(8, Each(things[..above], item => Thing(item, 60))), Row(8, Each(things[above..], item => Thing(item, 60)))));
    }
}
