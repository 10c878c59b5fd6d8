using Wemble.Foundation;
using Wemble.Host;
using Wemble.Offers;
using Wemble.Shop;
using Wemble.Stage;

namespace Wemble.Tests.Offers;

public class SellerKillTests
{
    /// <summary>Through a real gateway whose requests take a few frames, so that there is a moment before and after every step.</summary>
    [Theory]
    [InlineData("starter")]
    [InlineData("special")]
    [InlineData("regular")]
    [InlineData("step")]
    [InlineData("card")]
    [InlineData("removal")]
    public void WhatIsPaidArrivesOnceWithItsSellersState(string seller)
    {
        using var game = new PayingGame(PaymentMethods.Myket);
        game.World.Faults.Add(new("/payments/") { LateSeconds = .01 });
        var (purchase, isBought) = Offer(seller, game.Run);
        // The game counts its purchases by their coins.
        purchase = purchase with { Goods = [new(RewardType.Coin, PayingGame.Coins)] };
        game.Run.Get<Prefs>().FlushNow();
        for (int moment = 0; game.Outcomes.Count == 0 && moment < 40; moment++)
        {
            int left = moment;
            MainContainer.PurchaseHandler!.Purchase(purchase, game.Outcomes.Add, error => game.Outcomes.Add(error));
            game.PlayUntil(() => left-- == 0);
            game.KillAndStart();
            Assert.Null(game.Mistake());
            Assert.Equal(game.Payments.Count > 0, isBought());
        }
        Assert.IsType<Sale>(Assert.Single(game.Outcomes));
    }

    static (PurchaseModel, Func<bool> IsBought) Offer(string seller, Run run)
    {
        var removal = run.Get<InterstitialRemovalController>();
        removal.RefreshConfig();
        var step = MultipleStepSpecialOfferLogic.Steps[0];
        return seller switch
        {
            "starter" => Package(run.Get<StartingPackage>(), SODatabase.StartingOffer),
            "special" => Package(run.Get<SpecialPackage>(), SODatabase.SpecialOffer),
            "regular" => Package(run.Get<RegularPackage>(), SODatabase.SpecialOffer),
            "step" => (MultipleStepSpecialOfferLogic.PurchaseOf(step), () => MultipleStepSpecialOfferPref.IsPurchased(step.marketSku)),
            "card" => (SubscriptionSeller.PurchaseOf(SubscriptionLogic.Config.shopItemModel!), SubscriptionLogic.CanBeClaim),
            _ => (removal.Package, SODatabase.IsPlayerConverted),
        };
    }

    static (PurchaseModel, Func<bool>) Package(SpecialOffer offer, Func<string, OfferState> stateOf)
    {
        offer.Init();
        var deal = offer.Activate()!;
        return (SpecialOfferPurchaseManager.PurchaseOf(offer, deal), () => stateOf(deal.Model.id).Purchased.IsSet);
    }
}
