using Wemble.Inventory;
using Wemble.Offers;
using Wemble.Passes;
using Wemble.Shop;

namespace Wemble.Tests.Offers;

/// <summary>The crossed-out price of an offer must be true: the same goods must really cost that much in the shop.</summary>
public sealed class OldPriceTests : InsideRun
{
    sealed record PricedOffer(string Id, double OldPrice, double Percent, double Now, IReadOnlyList<RewardItem> Goods)
    {
        public static PricedOffer Of(SOModel offer) => new(offer.id, offer.price, offer.discount, offer.finalPrice, offer.Goods());
        public static PricedOffer Of(ProgressiveOfferCardConfig card) =>
            new(card.id, card.rawPrice, card.discount, card.finalPrice, card.Goods());
    }

    [Fact]
    public void CrossedOutPriceIsNoHigherThanTheShopsPriceForTheSameGoods()
    {
        Game.Prepare(Run);
        PricedOffer[] offers =
        [
            .. new SpecialOffer[] { Run.Get<StartingPackage>(), Run.Get<SpecialPackage>(), Run.Get<RegularPackage>() }.SelectMany(offer =>
                offer.GetAllModels()).Select(PricedOffer.Of),
            .. MultipleStepCampaign.Current.NonConvertedModels.Concat(MultipleStepCampaign.Current.ConvertedModels).Select(PricedOffer.Of),
            .. ProgressiveOfferModel.Current.progressiveOfferModelConfig.configs.Select(PricedOffer.Of),
        ];
        var products = Catalogue.BuiltInProducts();
        ShopItemModel_V2?[] orNothing = [null, .. products];
        var baskets = (from a in products from b in orNothing from c in orNothing select new[] { a, b, c }.OfType<ShopItemModel_V2>()
            .ToArray()).ToList();

        Assert.NotEmpty(offers);
        // If this fails after you have changed the price of an offer, change its old price or its discount as well.
        Assert.DoesNotContain(offers, offer => offer.OldPrice > baskets.Where(basket => Holds(basket, offer.Goods))
            .Min(basket => basket.Sum(product => product.price)));
        Assert.DoesNotContain(offers, offer =>
            products.Any(product => LooksTheSame(product, offer.Goods) && offer.OldPrice > product.price));
        Assert.DoesNotContain(offers, offer => Math.Abs((offer.OldPrice * (1 - (offer.Percent / 100))) - offer.Now) > offer.OldPrice / 200);
    }

    /// <summary>
    /// Whether a player would think that the product contains the same as the offer. Players compare the kinds of goods, and don't notice
    /// if there is one piece less.
    /// </summary>
    static bool LooksTheSame(ShopItemModel_V2 product, IReadOnlyList<RewardItem> goods) =>
        goods.All(item => Count(product.Goods, item.Type) is > 0 and var count && count >= item.Value - item.Type switch
        {
            RewardType.Coin => 500,
            RewardType.InfiniteHeart => 60,
            _ => 1,
        });

    /// <summary>
    /// Whether the products in the basket are worth as much as the offer. If boosters or tools are missing, the basket must have enough
    /// coins to buy them.
    /// </summary>
    static bool Holds(ShopItemModel_V2[] basket, IReadOnlyList<RewardItem> goods)
    {
        int Left(RewardType type) => basket.Sum(product => Count(product.Goods, type)) - Count(goods, type);
        return Left(RewardType.InfiniteHeart) >= 0 && Left(RewardType.Coin) >= goods.Sum(item => CoinsFor(item.Type, -Left(item.Type)));
    }

    static int Count(IReadOnlyList<RewardItem> goods, RewardType type) => goods.Where(item => item.Type == type).Sum(item => item.Value);

    static int CoinsFor(RewardType type, int missing)
    {
        var economy = Run.Current.Get<Assets>().Load<GameEconomyConfig>("data/GameEconomyConfig")!;
        var (count, coins) = type switch
        {
            RewardType.Rocket => (economy.PowerupRocketCount, economy.PowerupRocketCoin),
            RewardType.Bomb => (economy.PowerupBombCount, economy.PowerupBombCoin),
            RewardType.Pinwheel => (economy.PowerupPinwheelCount, economy.PowerupPinwheelCoin),
            RewardType.Trowel => (economy.BoosterTrowelCount, economy.BoosterTrowelBuyCoin),
            RewardType.Rake => (economy.BoosterRakeCount, economy.BoosterRakeBuyCoin),
            RewardType.WaterPipe => (economy.BoosterWaterPipeCount, economy.BoosterWaterPipeBuyCoin),
            _ => (1, 0),
        };
        return (Math.Max(0, missing) + count - 1) / count * coins;
    }
}
