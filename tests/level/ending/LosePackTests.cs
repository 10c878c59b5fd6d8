/*
 * Checks what the lose dialog offers to a player who has too few coins to continue. Lose fills the
 * shop with coin packs and loses the level with 100 coins in hand; Buy then pays for a pack and
 * closes the notice that follows. Till records the payments, so the tests can compare them with
 * the coins and with the dialog that is open afterwards. Continuing costs 900 coins, which decides
 * whether a pack is sufficient.
 */
using System.Globalization;
using Wemble.Level;
using Wemble.Offers;
using Wemble.Shop;
using Wemble.Stage;
using Wemble.Ui;

namespace Wemble.Tests.Level;

public sealed class LosePackTests : IDisposable
{
    /// <summary>
    /// Field initializers run in this order, so the level exists before the till opens.
    /// </summary>
    readonly PlayedLevel played = new();
    readonly Till till = Till.Open();

    public void Dispose() => played.Dispose();

    void Lose(params int[] packs)
    {
        // A pack is named after its coins, such as p1000, so tests can tap it by that name. The
        // packs are saved before the level is lost, ready for the dialog.
        ABTestRepository.ShopItemsV2.Save(StoredJson.Write(packs.Select(coins => new ShopItemModel_V2 { MarketSku = $"p{coins}",
            rewards = [new(RewardType.Coin, coins)] })));
        played.Inventory.CurrentCoin = 100;
        played.Lose();
    }

    void Buy(string button, EditKey closesNotice)
    {
        played.Hand.Tap(button);
        // The notice comes some time after the tap, and the key must not be pressed before it is
        // open.
        played.Until(() => played.Dialog is PurchaseFeedback);
        played.Run.Play(.5);
        played.Hand.Key(closesNotice);
        played.Run.Play(2);
    }

    /// <summary>
    /// A pack of 1000 covers the 900 alone and 100 are over. One of 800 is enough only with the
    /// player's own 100, and 500 is too small even then.
    /// </summary>
    [Theory]
    [InlineData(1000, true, EditKey.Enter)]
    [InlineData(800, false, EditKey.Back)]
    public void SmallestSufficientPackIsOfferedAndContinuesTheLevelOnce(int fitting, bool hasExcess, EditKey key)
    {
        ABTestRepository.QuickShopActivision.Set(1);
        Lose(2000, 500, fitting);
        string ownCoins = string.Format(CultureInfo.InvariantCulture, LocalizationTerms.Shop.Lose.AndOwnCoins, Kit.Digits(100));
        Assert.Equal((hasExcess, !hasExcess), (played.Hand.Sees("+" + Kit.Digits(100)), played.Hand.Sees(ownCoins)));
        Buy("package", key);
        // The level continues at once and the price is taken: 100 + 1000 - 900 = 200, or 0 for the
        // pack of 800.
        Assert.Equal(($"p{fitting}", 100 + fitting - 900), (Assert.Single(till.Paid).ProductId, played.Inventory.CurrentCoin));
        Assert.Null(played.Dialog);
    }

    [Fact]
    public void ContinueButtonReturnsAfterTheSpecialPackWasBought()
    {
        ABTestRepository.QuickShopActivision.Set(1);
        Lose(9000, 2000, 500, 1000);
        Buy("p9000", EditKey.Enter);
        Assert.IsType<LosePopup>(played.Dialog);
        // This pack does not continue the level by itself: all 9100 coins are still there, and the
        // button has to be tapped.
        Assert.Equal((9100, false, true), (played.Inventory.CurrentCoin, played.Hand.TryTap("p9000"), played.Hand.TryTap("continue")));
    }

    [Fact]
    public void SpecialPackIsOfferedUntilTheCoinsAreEnough()
    {
        ABTestRepository.QuickShopActivision.Set(1);
        Lose(50, 60, 70, 400, 2000);
        Buy("p400", EditKey.Enter);
        // 100 + 400 = 500 is still below 900, so the same pack can be bought again. The second one
        // brings exactly 900, and the continue button takes its place.
        Assert.Equal((1, 500), (till.Paid.Count, played.Inventory.CurrentCoin));
        Buy("p400", EditKey.Enter);
        Assert.Equal((2, false, true), (till.Paid.Count, played.Hand.TryTap("p400"), played.Hand.TryTap("continue")));
    }

    [Theory]
    [InlineData("bundle_1")]
    [InlineData("subscription_30", "buy")]
    public void PurchaseInTheShopGivesItsGoodsAndReturnsToTheLoseDialog(params string[] taps)
    {
        played.Inventory.CurrentCoin = 100;
        played.Lose();
        played.Inventory.LastLevel = 31;
        // With only 100 coins and no quick shop, the continue button is the way into the shop.
        foreach (string name in taps.Prepend("continue"))
        {
            played.Hand.Tap(name);
            played.Run.Play(1.2);
        }
        // Goes through the dialogs after the purchase for up to 30 seconds: Back leaves the shop,
        // Enter confirms the others.
        for (int i = 0; i < 60 && played.Dialog is not LosePopup; i++)
        {
            played.Hand.Key(played.Dialog is ShopBundlePopup ? EditKey.Back : EditKey.Enter);
            played.Run.Play(.5);
        }
        Assert.IsType<LosePopup>(played.Dialog);
        int coins = taps[0] == "bundle_1" ? Amounts.Product(taps[0]).Goods.Coins() : SubscriptionLogic.GetPurchaseRewards().Coins();
        Assert.Equal((1, 100 + coins, true), (till.Paid.Count, played.Inventory.CurrentCoin, played.Inventory.HeartInfinitActive));
    }

    [Fact]
    public void CoinCounterOpensTheShopWhileAPackIsOffered()
    {
        ABTestRepository.QuickShopActivision.Set(1);
        Lose(1000);
        played.Run.Play(1);
        played.Hand.Tap("plus");
        played.Run.Play(1);
        Assert.IsType<ShopBundlePopup>(played.Dialog);
        // The coins change while the shop is open, so the lose dialog has to look at them again
        // when it returns.
        played.Inventory.CurrentCoin = 5000;
        played.Hand.Key(EditKey.Back);
        played.Run.Play(1.5);
        Assert.Equal((false, true), (played.Hand.TryTap("package"), played.Hand.TryTap("continue")));
    }

    [Fact]
    public void WithoutTheQuickShopThereIsOnlyTheContinueButton()
    {
        Lose(9000, 2000, 500, 1000);
        // These are the packs of the special pack test, so only the missing switch explains why
        // none is offered.
        Assert.Equal((false, false, true), (played.Hand.TryTap("package"), played.Hand.TryTap("p9000"), played.Hand.TryTap("continue")));
    }
}
