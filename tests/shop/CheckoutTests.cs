using Wemble.LiveOps;
using Wemble.Shop;
using Wemble.Stage;
using Wemble.Tests.Meta;
using Wemble.Ui;

namespace Wemble.Tests.Shop;

public sealed class CheckoutTests : IDisposable
{
    static readonly PurchaseModel coins =
        new("coins_1", 9_900) { Goods = [new(RewardType.Coin, 1000)], Origin = PurchaseOriginType.Shop, Seller = "test", Data = "a" };

    readonly MapScene map = new();
    readonly Till till = Till.Open();
    readonly List<string> settled = [];

    public CheckoutTests() => map.Run.Get<ShopSockets>().Sellers.Add(FeaturesType.Shop, new("test", sale => settled.Add(sale.Model.Data)));

    public void Dispose() => map.Dispose();

    [Fact]
    public void GoodsAreOwedAndRecordedBeforeTheMessageIsShown()
    {
        Checkout.Buy(coins);
        map.Run.Play(.5);
        Assert.IsType<PurchaseFeedback>(MapScene.Popups.Top);
        Assert.Equal(["a"], settled);
        Assert.Equal(1000, MainContainer.OwedRewards.AmountLeft(RewardType.Coin));
        Assert.Single(PurchaseDataManager.GetPurchaseList(), record => record.MarketSku == "coins_1");
    }

    [Theory]
    [InlineData("a", 1)]
    [InlineData("b", 2)]
    public void BuyingTheSameThingAgainFinishesThePaidOrder(string again, int payments)
    {
        till.LosesAnswers = true;
        Checkout.Buy(coins);
        Assert.Empty(settled);
        till.LosesAnswers = false;
        Checkout.Buy(coins with { Data = again });
        map.Run.Play(.5);
        Assert.Equal((payments, payments, 0), (till.Paid.Count, settled.Count, map.Run.Get<OrderJournal>().OpenOrders.Count));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void FailedPurchaseSaysIfTheServerDoesNotAnswer(bool answers)
    {
        if (answers) map.Run.WithServer();
        till.Refuses = true;
        Checkout.Buy(coins);
        map.Run.Play(.5);
        Assert.Equal((true, !answers),
            (map.Hand.Sees(LocalizationTerms.General.Purchase.Failed), map.Hand.Sees(LocalizationTerms.Server.Silent)));
    }
}
