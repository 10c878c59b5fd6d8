using Wemble.Events;
using Wemble.Gifts;
using Wemble.LiveOps;
using Wemble.Offers;
using Wemble.Passes;
using Wemble.Shop;

namespace Wemble.Stage;

/// <summary>What each seller of the game sells, made as its own button makes it. Its feature is switched on for that.</summary>
/// <param name="IsBought">The seller knows it, whatever becomes of the goods.</param>
sealed record Ware(PurchaseModel Purchase, Func<bool> IsBought)
{
    const int DaysOfAnEvent = 4;

    static Run Run => Run.Current;
    static MiniSeasonPassContainer Mini => MainContainer.MiniSeasonPassContainer;
    static ProgressiveOfferContainer Peacock => Run.Get<ProgressiveOfferContainer>();
    static int Week => (int)(Run.Clock.Utc.ToUnixTimeSeconds() / TimeSpan.FromDays(7).TotalSeconds);

    public static IEnumerable<string> Kinds => Run.Get<ShopSockets>().Sellers.InOrder.Select(seller => seller.Kind);

    /// <param name="chance">Chooses among several; null: the first.</param>
    /// <returns>Null: this player is offered none now.</returns>
    public static Ware? Of(string kind, Random? chance = null)
    {
        T One<T>(IReadOnlyList<T> all) => all[chance?.Next(all.Count) ?? 0];
        return kind switch
        {
            ShopSeller.Kind => new(One([.. Catalogue.LoadCurrent().Singles, .. Catalogue.LoadCurrent().Bundles]).ToPurchase(), SODatabase.IsPlayerConverted),
            ShopSeller.OlderKind => new(One(Catalogue.LoadCurrent().Singles).ToPurchase() with { Seller = kind }, SODatabase.IsPlayerConverted),
            "starter-pack" => Package(Run.Get<StartingPackage>(), SODatabase.StartingOffer),
            "special-offer" => Package(Run.Get<SpecialPackage>(), SODatabase.SpecialOffer),
            "regular-offer" => Package(Run.Get<RegularPackage>(), SODatabase.SpecialOffer),
            MultipleStepSpecialOfferLogic.Seller => Step(One(MultipleStepSpecialOfferLogic.Steps)),
            SubscriptionSeller.Kind => new(SubscriptionSeller.PurchaseOf(SubscriptionLogic.Config.shopItemModel!), SubscriptionLogic.CanBeClaim),
            InterstitialRemovalController.Seller => Removal(),
            PiggyBankSeller.Kind => Bank(),
            GoldenTicket.Seller => Ticket(),
            MiniSeasonPassController.Seller => Premium(),
            ProgressiveOfferController.Seller => Feather(One),
            ProgressiveOfferLogic.Seller => Pack(),
            TreasureTaking.Seller => Treasure(),
            LuckyClawLogic.Seller => Claw(),
            DecorationEventSpecialOfferChecker.Seller => Blossoms(DecorationEventContainer.Current.Offer),
            _ => throw new ArgumentException($"Say here what '{kind}' sells."),
        };
    }

    /// <summary>What a new map asks of the features: weeks and seasons end and begin.</summary>
    public static void EnterMap()
    {
        while (SeasonPassLogic.CheckSeasonPassState()) { }
        SubscriptionLogic.CanGetDailyReward();
        EndlessTreasureLogic.Current.EnterMap();
        DecorationEventContainer.Current.Check();
        MultipleStepSpecialOfferLogic.CheckState();
        Run.Get<PiggyBankLogic>().CheckAndStartState();
        Run.Get<LuckyClawLogic>().Start();
        Mini.UpdateActivation();
    }

    static Ware? Package(SpecialOffer offer, Func<string, OfferState> stateOf)
    {
        offer.Init();
        return offer.Activate() is { } deal ? new(SpecialOfferPurchaseManager.PurchaseOf(offer, deal), () => stateOf(deal.Model.id).Purchased.IsSet) : null;
    }

    static Ware Step(SOModel step) => new(MultipleStepSpecialOfferLogic.PurchaseOf(step), () => MultipleStepSpecialOfferPref.IsPurchased(step.marketSku));

    static Ware? Removal()
    {
        var removal = Run.Get<InterstitialRemovalController>();
        removal.RefreshConfig();
        return removal.Model.isActive ? new(removal.Package, SODatabase.IsPlayerConverted) : null;
    }

    static Ware Bank()
    {
        var bank = Run.Get<PiggyBankLogic>();
        if (!PiggyBankPrefs.IsActive) bank.Active();
        if (PiggyBankPrefs.CoinCount == 0) bank.SetCoin(PiggyBankLogic.SelectPiggyStepModel().MidCoin);
        return new(PiggyBankSeller.Purchase(PiggyBankLogic.SelectPiggyStepModel()), () => PiggyBankPrefs.BuyCount > 0);
    }

    static Ware Ticket()
    {
        if (!SeasonPassPref.IsActive) SeasonPassLogic.StartSeason(Run.Clock.Now);
        return new(GoldenTicket.Order(), () => SeasonPassPref.IsVIP);
    }

    static Ware Premium()
    {
        var definition = Run.Get<Assets>().Load<MiniSeasonPassDataModel>("data/LiveOps/MiniSeasonPass/Definition")!;
        definition.ID = Week;
        Mini.ApplyServerPass(new() { StartTime = Run.Clock.Now, EndTime = Run.Clock.Now.AddDays(DaysOfAnEvent) }, definition);
        Mini.Progress.isIntroShown = true;
        return new(Mini.Controller.Order(), () => Mini.IsPremiumPurchased);
    }

    static Ware Feather(Func<IReadOnlyList<ProgressiveOfferCardDataModel>, ProgressiveOfferCardDataModel> one)
    {
        var definition = Run.Get<Assets>().Load<ProgressiveOfferDataModel>("data/LiveOps/ProgressiveOffer/Definition")!;
        (Peacock.Active.Key, Peacock.Active.ID) = (definition.Key, $"{Week}");
        Peacock.Save();
        var card = one([.. definition.SegmentsData[0].CardsData.Where(card => card.Price > 0)]);
        return new(Peacock.Controller.OrderOf(card), () => Peacock.Active.Card(card.Key).IsBought);
    }

    static Ware Pack()
    {
        ProgressiveOfferModel.Current.SetEventPowerUpsConfigs();
        return new(ProgressiveOfferLogic.ToPurchase(ProgressiveOfferModel.Current.progressiveOfferCardModels[1]), () => ProgressiveOfferPrefData.CurrentStage == 1);
    }

    static Ware? Treasure() => EndlessTreasureLogic.Current.GetTreasures().FirstOrDefault(card => !card.IsFree) is { } card
        ? new(TreasureTaking.OrderOf(card), () => EndlessTreasurePrefs.TreasureIndex > 0) : null;

    static Ware? Claw()
    {
        var claw = Run.Get<LuckyClawLogic>();
        claw.Start();
        return claw.Config == null ? null : new(claw.CreateOrder(), () => claw.UnshownTries.Count > 0);
    }

    static Ware Blossoms(DecorationEventSpecialOfferChecker offer) =>
        new(offer.OrderOf(offer.Config.rewardShopModel[0]), () => DecorationEventContainer.Current.Prefs.IsEventSpecialOfferClaimed);
}
