using Wemble.Offers;
using Wemble.Shop;
using Wemble.Tests.Meta;
using Wemble.Ui;

namespace Wemble.Tests.Offers;

public class MultipleStepTests
{
    static OfferGame InDecember(int day, int level) => new(() =>
    {
        Run.Current.Clock.Shift(new DateTime(2022, 12, day, 12, 0, 0) - Run.Current.Clock.Now.DateTime);
        MapScene.Inventory.LastLevel = level;
    });

    [Theory]
    [InlineData(18, 24, false)]
    [InlineData(18, 25, true)]
    [InlineData(15, 25, false)]
    [InlineData(23, 25, false)]
    public void CampaignRunsInItsWeekFromItsLevel(int day, int level, bool runs)
    {
        using var game = InDecember(day, level);
        Assert.Equal(runs, game.HasIcon("offer-steps"));
    }

    [Fact]
    public void CampaignKeepsItsStepsUntilAllThreeAreBought()
    {
        using var game = InDecember(18, 25);
        foreach (string sku in (string[])["yalda_new_2", "yalda_new_3", "yalda_new_1"])
        {
            Assert.True(game.HasIcon("offer-steps"));
            MapScene.Popups.RemoveAllDialogs();
            MultipleStepSpecialOfferPopup.Request();
            game.Run.Play(.6);
            game.Tap(sku);
            Assert.IsType<RewardPopup>(MapScene.Popups.Top);
        }
        Assert.Equal((false, (int)MultipleStepCampaign.Current.NonConvertedModels.Sum(step => step.finalPrice)),
            (MultipleStepSpecialOfferPref.IsActive, SODatabase.GetSpecialOfferUserPaidAmountUntilNow()));
    }

    [Fact]
    public void CampaignWithNewDatesStartsAgainAndIgnoresALatePurchaseOfTheLastOne()
    {
        using var game = InDecember(18, 25);
        void Buy(PurchaseModel step)
        {
            MainContainer.PurchaseHandler!.Purchase(step, null, null);
            game.Map.Until("it is paid", () => !MainContainer.PurchaseHandler.IsBusy);
        }
        PurchaseModel[] steps = [.. MultipleStepSpecialOfferLogic.Steps.Select(MultipleStepSpecialOfferLogic.PurchaseOf)];
        foreach (var step in steps) Buy(step);
        Assert.False(MultipleStepSpecialOfferPref.IsActive);
        var campaign = MultipleStepCampaign.Current;
        (campaign.Begins, campaign.Ends) = (campaign.Begins.AddYears(1), campaign.Ends.AddYears(1));
        game.Later(365 * 24);
        OfferGame.Enter();
        Buy(steps[0]);
        Assert.True(MultipleStepSpecialOfferPref.IsActive);
        Assert.False(MultipleStepSpecialOfferPref.IsPurchased(steps[0].ProductId));
        Assert.Equal(campaign.ConvertedModels, MultipleStepSpecialOfferLogic.Steps);  // the player has paid since
    }

    [Theory]
    [InlineData(MarketType.Google, 0)]
    [InlineData(MarketType.Myket, 1)]
    public void OnlyTheGoogleBuildAsksHowToPayAndGivesAStepAway(MarketType market, int payments)
    {
        using var game = InDecember(18, 25);
        BuildInfo.GetDefault().marketType = market;
        var step = MultipleStepSpecialOfferLogic.Steps[0];
        step.price = step.finalPrice = 0;
        game.Tap("offer-steps");
        game.Tap(step.marketSku);
        if (market == MarketType.Google) game.Tap("zarin");
        Assert.Equal((payments, true, false),
            (game.Till.Paid.Count, MultipleStepSpecialOfferPref.IsPurchased(step.marketSku), SODatabase.IsPlayerConverted()));
    }
}
