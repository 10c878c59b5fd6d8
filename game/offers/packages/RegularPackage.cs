using Wemble.Inventory;
using Wemble.Shop;

namespace Wemble.Offers;

/// <summary>
/// The regular offers. They come one at a time and in turn, with a pause between them. When each of them has had its turn, a new round
/// begins.
/// </summary>
public sealed class RegularPackage() : SpecialOffer("regular-offer", "RegularPackages")
{
    /// <summary>The offers that take turns for this player. Set when the map opens.</summary>
    SOModel[] eligibleOffers = [];

    /// <summary>Whether the last offer is over, and the next one hasn't started.</summary>
    static bool IsBetweenOffers
    {
        get => SODatabase.RegularOfferSleeping.Value == 1;
        set
        {
            if (value) SODatabase.RegularOfferSleeping.Set();
            else SODatabase.RegularOfferSleeping.Reset();
        }
    }

    public override string PopupPath => RegularPackagePopup.Path;

    /// <summary>Called whenever the map opens. Shows the icon of the current offer, or ends the offer if its time is over.</summary>
    public override void Init()
    {
        eligibleOffers = FindEligible();
        RemoveOfferLeftByOldVersion();
        var currentOrNextOffer = GetModel();
        if (currentOrNextOffer == null) return;

        new SpecialOfferCheck(currentOrNextOffer).WatchStartConditions();
        if (IsBetweenOffers) return;  // the next offer hasn't started yet
        bool hasExpired = ShowOrExpire(currentOrNextOffer);
        if (!hasExpired) return;
        SleepAndRemoveCurrentOffer();
        if (SODatabase.IsPlayerConverted()) SODatabase.DecreaseUserValue();  // buyers who let offers expire go down to a lower tier
    }

    /// <summary>
    /// Chooses the offers for the buyer tier above the player's. If there are none, those for the player's own tier. If there are none
    /// either, all offers. Offers that are only for buyers, or only for others, are left out if they don't suit the player.
    /// </summary>
    SOModel[] FindEligible()
    {
        var suitable = Array.FindAll(GetAllModels(), model => new SpecialOfferCheck(model).ConvertedPlayerCheck);
        int tier = SODatabase.GetUserValue();
        var ofNextTier = OfTier(tier + 1);
        if (ofNextTier.Length > 0) return ofNextTier;
        var ofOwnTier = OfTier(tier);
        return ofOwnTier.Length > 0 ? ofOwnTier : suitable;

        SOModel[] OfTier(int value) => Array.FindAll(suitable, model => model.packageValue == value);
    }

    /// <summary>Old versions of the game never removed the first regular offer. If it is still there, it is removed now.</summary>
    static void RemoveOfferLeftByOldVersion()
    {
        bool isFirstOfferLeft = SODatabase.SeenFirstTimeRegularOffer.IsSet && !SODatabase.RemovedFirstRegularOffer.IsSet;
        if (!isFirstOfferLeft) return;
        SleepAndRemoveCurrentOffer();
        SODatabase.RemovedFirstRegularOffer.Set();
    }

    /// <summary>
    /// Gets the offer whose turn it is. If there is none, it draws one by chance. That one keeps its turn until it is bought or its time is
    /// over.
    /// </summary>
    public override SOModel? GetModel() => SODatabase.CurrentActiveRegularOffer() ?? DrawNext();

    SOModel? DrawNext()
    {
        if (eligibleOffers.Length == 0) return null;
        if (Array.TrueForAll(eligibleOffers, HadItsTurn)) BeginNewRound();
        var remaining = Array.FindAll(eligibleOffers, model => !HadItsTurn(model));
        var drawn = remaining[Run.Current.GameRandom.Next(remaining.Length)];
        SODatabase.RegularOfferEverActivated(drawn).Set();  // from now on, HadItsTurn is true for this offer
        SODatabase.SaveActiveRegularOffer(drawn);
        return drawn;
    }

    static bool HadItsTurn(SOModel model) => SODatabase.RegularOfferEverActivated(model).IsSet;

    void BeginNewRound()
    {
        foreach (var model in eligibleOffers) SODatabase.RegularOfferEverActivated(model).Reset();
        SODatabase.SessionsFromLastRegularOffer.Reset();
        SODatabase.LastRegularOfferEnd.Reset();
        SODatabase.LevelOfLastRegularOffer.Reset();
    }

    /// <summary>Ends the current offer, and begins the pause after it.</summary>
    static void SleepAndRemoveCurrentOffer()
    {
        SODatabase.RemoveActiveRegularOffer();
        IsBetweenOffers = true;
        SODatabase.LevelOfLastRegularOffer.Set(MainContainer.MetaInventory.LastLevel);
        SODatabase.SessionsFromLastRegularOffer.Reset();
        SODatabase.SessionsFromLastLevelProgress.Reset();  // a high count would be a reason to start the next offer at once
        SODatabase.LastRegularOfferEnd.SetNow();
    }

    /// <summary>Whether the next offer can start now: its conditions are fulfilled, and there is a reason for an offer.</summary>
    public override bool Check()
    {
        var model = GetModel();
        if (model == null) return false;
        Run.Current.Note($"[RegularOffer]: ModelName: {model.id}");
        bool areOffersOn = LogAndCheckAll("RegularOffer", ("ABTestRepo Activation Check", ABTestRepository.SpecialOfferActivision.IsOn));
        if (!areOffersOn) return false;
        bool isActive = StateOf(model).Active.IsSet;

        // Update the stored values that the conditions below use.
        UpdateLevelAndCoinChecks();
        var check = new SpecialOfferCheck(model);
        StoreIfFewCoinsAndBoosters(check);
        bool isFirstCheckInSession = SOSessionManager.NewSession(model.id);
        if (isFirstCheckInSession && !isActive) CountSessionTowardsNextOffer();

        bool canStart = LogAndCheckAll("RegularOffer",
            ("EnabledCheck", model.enabled),
            ("HeartCheck", check.HeartCheck),  // some offers wait until the player has had few hearts
            ("ActivationLevelCheck", check.ActivationLevelCheck),
            ("DaysFromInstallCheck", check.DaysFromInstallCheck),
            ("ActivationCheck", !isActive));
        if (!canStart) return false;
        if (!HasReasonForOffer(check)) return false;

        SODatabase.CountsSessionsForRegularOffers.Set();
        IsBetweenOffers = false;  // the caller starts the offer now
        return true;
    }

    /// <summary>Stores for each offer whether the player has reached its level, and whether they have few enough coins for it.</summary>
    static void UpdateLevelAndCoinChecks()
    {
        var limits = Run.Current.Get<OfferActivation>();
        limits.CheckActivationLevel(MainContainer.MetaInventory.LastLevel);
        limits.CheckActivationCoinCount(MainContainer.MetaInventory.CurrentCoin);
    }

    /// <summary>Stores whether the player has few coins and boosters, and since when.</summary>
    static void StoreIfFewCoinsAndBoosters(SpecialOfferCheck check) =>
        SODatabase.SetEmptyPockets(check.CoinCheck && check.InventoryCheck());

    static void CountSessionTowardsNextOffer()
    {
        if (SODatabase.CountsSessionsForRegularOffers.IsSet) SODatabase.SessionsFromLastRegularOffer.Add();
        SODatabase.SessionsFromLastLevelProgress.Add();
        if (SODatabase.IsUsersPocketEmpty()) SODatabase.SessionsAfterPocketEmpty.Add();
    }

    /// <summary>
    /// An offer needs one of three reasons: the player has been out of coins and boosters for long, the last offer was long ago, or the
    /// player hasn't won a new level for long.
    /// </summary>
    static bool HasReasonForOffer(SpecialOfferCheck check)
    {
        bool arePocketsEmpty = LogAndCheckAll("RegularOffer", ("CoinCheck", check.CoinCheck), ("InventoryCheck", check.InventoryCheck()));
        if (arePocketsEmpty && check.PocketIsLongEmpty()) return true;
        return check.LastOfferIsLongAgo() || check.ProgressHasStalled();
    }

    protected override void OnBought(Deal deal)
    {
        if (!IsActive(deal)) return;
        StateOf(deal.Model).Purchase();
        SleepAndRemoveCurrentOffer();
    }
}
