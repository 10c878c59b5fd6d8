using Wemble.Events;
using Wemble.Gifts;
using Wemble.Offers;
using Wemble.Passes;
using Wemble.Shop;

namespace Wemble.Stage;

/// <summary>Something that a seller of the game sells. The purchase is made in the same way as by the seller's own button.</summary>
/// <param name="IsBought">Whether the seller knows that the player has bought it. The player may not have received it yet.</param>
sealed record Ware(PurchaseModel Purchase, Func<bool> IsBought)
{
    const int DaysOfMiniPass = 4;

    static Run Run => Run.Current;
    static MiniSeasonPassContainer MiniPass => MainContainer.MiniSeasonPassContainer;

    /// <summary>An offer of several cards. Whoever takes all of them gets a peacock for the garden.</summary>
    static ProgressiveOfferContainer PeacockOffer => Run.Get<ProgressiveOfferContainer>();

    /// <summary>The number of the present week. It serves as the ID of the events that begin in it.</summary>
    static int Week => (int)(Run.Clock.Utc.ToUnixTimeSeconds() / TimeSpan.FromDays(7).TotalSeconds);

    public static IEnumerable<string> Sellers => Run.Get<ShopSockets>().Sellers.InOrder.Select(seller => seller.Kind);

    /// <summary>Makes something that this seller sells. If necessary, this switches the seller's feature on.</summary>
    /// <param name="seller">One of <see cref="Sellers"/>.</param>
    /// <param name="chance">If the seller sells several things, this chooses one at random. Null: the first one.</param>
    /// <returns>Null if the seller offers this player nothing now.</returns>
    public static Ware? Of(string seller, Random? chance = null)
    {
        T Choose<T>(IReadOnlyList<T> all) => all[chance?.Next(all.Count) ?? 0];

        return seller switch
        {
            // The shop's items can be bought again and again. IsBought only tells whether the player has ever paid ("converted").
            ShopSeller.Kind => new(
                Choose([.. Catalogue.LoadCurrent().Singles, .. Catalogue.LoadCurrent().Bundles]).ToPurchase(),
                IsBought: SODatabase.IsPlayerConverted),
            ShopSeller.CoinListKind =>
                new(Choose(Catalogue.LoadCurrent().Singles).ToPurchase() with { Seller = seller }, IsBought: SODatabase.IsPlayerConverted),
            "starter-pack" => Package(Run.Get<StartingPackage>(), SODatabase.StartingOffer),
            "special-offer" => Package(Run.Get<SpecialPackage>(), SODatabase.SpecialOffer),
            "regular-offer" => Package(Run.Get<RegularPackage>(), SODatabase.SpecialOffer),  // stored in the same way as special offers
            MultipleStepSpecialOfferLogic.Seller => OfferStep(Choose(MultipleStepSpecialOfferLogic.Steps)),

            // Players can only claim the gifts of a subscription that they have bought.
            SubscriptionSeller.Seller =>
                new(SubscriptionSeller.PurchaseOf(SubscriptionLogic.Config.shopItemModel!), IsBought: SubscriptionLogic.CanBeClaim),

            InterstitialRemovalController.Seller => AdvertRemoval(),
            PiggyBankSeller.Seller => PiggyBank(),
            GoldenTicket.Seller => SeasonTicket(),
            MiniSeasonPassController.Seller => MiniPassPremium(),

            // Two different offers have nearly the same name in the game's code.
            ProgressiveOfferController.Seller => PeacockCard(Choose),
            ProgressiveOfferLogic.Seller => SecondOfThreePacks(),

            TreasureTaking.Seller => TreasureCard(),
            LuckyClawLogic.Seller => ClawTry(),
            DecorationEventSpecialOfferChecker.Seller => FairBlossoms(DecorationEventContainer.Current.Offer),
            _ => throw new ArgumentException($"Say here what '{seller}' sells."),
        };
    }

    /// <summary>Does what the map does when it opens: ends and starts the seasons, passes and offers whose time has come.</summary>
    public static void StartAndEndOffers()
    {
        while (SeasonPassLogic.CheckSeasonPassState()) { }  // several steps may be due, such as an end and a new start
        SubscriptionLogic.CanGetDailyReward();  // called because it takes back the additional heart, which only lasts for a day
        EndlessTreasureLogic.Current.EnterMap();
        DecorationEventContainer.Current.OpenOrClose();
        MultipleStepSpecialOfferLogic.CheckState();
        Run.Get<PiggyBankLogic>().CheckAndStartState();
        Run.Get<LuckyClawLogic>().Start();
        MiniPass.UpdateActivation();
    }

    static Ware? Package(SpecialOffer offer, Func<string, OfferState> stateOf)
    {
        offer.Init();
        var deal = offer.Activate();
        if (deal == null) return null;
        return new(SpecialOfferPurchaseManager.PurchaseOf(offer, deal), IsBought: () => stateOf(deal.Model.id).Purchased.IsSet);
    }

    static Ware OfferStep(SOModel step) =>
        new(MultipleStepSpecialOfferLogic.PurchaseOf(step), IsBought: () => MultipleStepSpecialOfferPref.IsPurchased(step.marketSku));

    static Ware? AdvertRemoval()
    {
        var removal = Run.Get<InterstitialRemovalController>();
        removal.RefreshConfig();
        return removal.Model.isActive ? new(removal.CreateOrder(), IsBought: SODatabase.IsPlayerConverted) : null;
    }

    static Ware PiggyBank()
    {
        var bank = Run.Get<PiggyBankLogic>();
        if (!PiggyBankPrefs.IsActive) bank.Active();  // starts a new bank

        // Players can only buy a bank that contains at least MidCoin coins. Won levels would fill it, but no levels are won in these tests.
        if (PiggyBankPrefs.CoinCount == 0) bank.SetCoin(PiggyBankLogic.SelectPiggyStepModel().MidCoin);
        return new(PiggyBankSeller.Purchase(PiggyBankLogic.SelectPiggyStepModel()), IsBought: () => PiggyBankPrefs.BuyCount > 0);
    }

    static Ware SeasonTicket()
    {
        if (!SeasonPassPref.IsActive) SeasonPassLogic.StartSeason(Run.Clock.Now);
        return new(GoldenTicket.Order(), IsBought: () => SeasonPassPref.IsVIP);
    }

    static Ware MiniPassPremium()
    {
        var definition = Run.Get<Assets>().Load<MiniSeasonPassDataModel>("data/LiveOps/MiniSeasonPass/Definition")!;
        definition.ID = Week;
        MiniPass.ApplyServerPass(new() { StartTime = Run.Clock.Now, EndTime = Run.Clock.Now.AddDays(DaysOfMiniPass) }, definition);
        MiniPass.Progress.isIntroShown = true;
        return new(MiniPass.Controller.Order(), IsBought: () => MiniPass.IsPremiumPurchased);
    }

    /// <summary>A card of the peacock offer, which the game's code and files call "ProgressiveOffer".</summary>
    static Ware PeacockCard(Func<IReadOnlyList<ProgressiveOfferCardDataModel>, ProgressiveOfferCardDataModel> choose)
    {
        var definition = StartPeacockOffer();
        var card = choose([.. definition.SegmentsData[0].CardsData.Where(card => card.Price > 0)]);
        return new(PeacockOffer.Controller.OrderOf(card), IsBought: () => PeacockOffer.StoredOffer.IsTaken(card.Key));
    }

    /// <summary>Starts this week's peacock offer, so that the player can buy its cards.</summary>
    static ProgressiveOfferDataModel StartPeacockOffer()
    {
        var definition = Run.Get<Assets>().Load<ProgressiveOfferDataModel>("data/LiveOps/ProgressiveOffer/Definition")!;
        PeacockOffer.StoredOffer.Key = definition.Key;
        PeacockOffer.StoredOffer.ID = $"{Week}";
        PeacockOffer.Save();
        return definition;
    }

    static Ware SecondOfThreePacks()
    {
        ProgressiveOfferModel.Current.SetEventPowerUpsConfigs();
        var secondPack = ProgressiveOfferModel.Current.progressiveOfferCardModels[1];
        return new(ProgressiveOfferLogic.OrderOf(secondPack), IsBought: () => ProgressiveOfferPrefData.CurrentStage == 1);
    }

    static Ware? TreasureCard()
    {
        var card = EndlessTreasureLogic.Current.GetTreasures().FirstOrDefault(card => !card.IsFree);
        return card == null ? null : new(TreasureTaking.OrderOf(card), IsBought: () => EndlessTreasurePrefs.TreasureIndex > 0);
    }

    static Ware? ClawTry()
    {
        var claw = Run.Get<LuckyClawLogic>();
        claw.Start();
        return claw.Config == null ? null : new(claw.CreateOrder(), IsBought: () => claw.UnshownTries.Count > 0);
    }

    static Ware FairBlossoms(DecorationEventSpecialOfferChecker offer) => new(
        offer.OrderOf(offer.Config.rewardShopModel[0]),
        IsBought: () => DecorationEventContainer.Current.Prefs.IsEventSpecialOfferClaimed);
}
