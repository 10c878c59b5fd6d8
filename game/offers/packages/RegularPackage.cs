using Wemble.Inventory;
using Wemble.Shop;

namespace Wemble.Offers;

/// <summary>The offers that keep coming back, one at a time and in turn, with a rest between them.</summary>
public sealed class RegularPackage() : SpecialOffer("regular-offer", "RegularPackages")
{
    SOModel[] eligible = [];

    public override string PopupPath => RegularPackagePopup.Path;

    /// <summary>The one whose turn it is. It is picked when first asked for, and stays until it is bought or over.</summary>
    public override SOModel? GetModel() => SODatabase.CurrentActiveRegularOffer() ?? Pick();

    SOModel? Pick()
    {
        if (eligible.Length == 0) return null;
        if (Array.TrueForAll(eligible, HadItsTurn)) BeginRound();
        var waiting = Array.FindAll(eligible, model => !HadItsTurn(model));
        var picked = waiting[Run.Current.GameRandom.Next(waiting.Length)];
        SODatabase.RegularOfferEverActivated(picked).Set();
        SODatabase.SaveActiveRegularOffer(picked);
        return picked;
    }

    static bool HadItsTurn(SOModel model) => SODatabase.RegularOfferEverActivated(model).IsSet;

    void BeginRound()
    {
        foreach (var model in eligible) SODatabase.RegularOfferEverActivated(model).Reset();
        SODatabase.SessionsFromLastRegularOffer.Reset();
        SODatabase.LastRegularOfferEnd.Reset();
        SODatabase.LevelOfLastRegularOffer.Reset();
    }

    public override void Init()
    {
        eligible = Eligible();
        // Older games left their first offer in place for ever.
        if (SODatabase.SeenFirstTimeRegularOffer.IsSet && !SODatabase.RemovedLockedOffer.IsSet)
        {
            SleepAndRemoveCurrentOffer();
            SODatabase.RemovedLockedOffer.Set();
        }
        GoOnWithLast();
        if (GetModel() is not { } model) return;
        new SpecialOfferCheck(model).RegisterThresholds();
        if (SODatabase.RegularOfferSleeping.Value == 1 || !ShowOrExpire(model)) return;
        SleepAndRemoveCurrentOffer();
        if (SODatabase.IsPlayerConverted()) SODatabase.DecreaseUserValue();
    }

    /// <summary>The last one was not over yet. Its rest ends.</summary>
    void GoOnWithLast()
    {
        if (SODatabase.RegularOfferSleeping.Value != 1 || Array.Find(GetAllModels(), TakeUp) is not { } last) return;
        SODatabase.SaveActiveRegularOffer(last);
        SODatabase.RegularOfferSleeping.Reset();
    }

    /// <summary>Those a tier above the player, else those of their tier, else all that fit them.</summary>
    SOModel[] Eligible()
    {
        var fitting = Array.FindAll(GetAllModels(), model => new SpecialOfferCheck(model).ConvertedPlayerCheck);
        int tier = SODatabase.GetUserValue();
        return OfTier(tier + 1) ?? OfTier(tier) ?? fitting;

        SOModel[]? OfTier(int value) => Array.FindAll(fitting, model => model.packageValue == value) is [_, ..] found ? found : null;
    }

    static void SleepAndRemoveCurrentOffer()
    {
        SODatabase.RemoveActiveRegularOffer();
        SODatabase.RegularOfferSleeping.Set();
        SODatabase.LevelOfLastRegularOffer.Set(MainContainer.MetaInventory.LastLevel);
        SODatabase.SessionsFromLastRegularOffer.Reset();
        SODatabase.SessionsFromLastLevelProgress.Reset();
        SODatabase.LastRegularOfferEnd.SetNow();
    }

    public override bool Check()
    {
        if (GetModel() is not { } model) return false;
        Run.Current.Note($"[RegularOffer]: ModelName: {model.id}");
        if (!AllHold("RegularOffer", ("ABTestRepo Activation Check", ABTestRepository.SpecialOfferActivision.IsOn))) return false;

        var check = new SpecialOfferCheck(model);
        bool isActive = StateOf(model).Active.IsSet;
        LookIntoPockets(check);
        if (SOSessionManager.NewSession(model.id) && !isActive) CountSession();
        if (!AllHold("RegularOffer", ("EnabledCheck", model.enabled), ("HeartCheck", check.HeartCheck), ("ActivationLevelCheck", check.ActivationLevelCheck),
                ("DaysFromInstallCheck", check.DaysFromInstallCheck), ("ActivationCheck", !isActive)) || !HasReason(check)) return false;
        SODatabase.RegularOfferSleeping.Reset();
        return true;
    }

    static void LookIntoPockets(SpecialOfferCheck check)
    {
        // Thresholds that were registered just now have not seen a change of the stock yet.
        var thresholds = Run.Current.Get<OfferActivation>();
        thresholds.CheckActivationLevel(MainContainer.MetaInventory.LastLevel);
        thresholds.CheckActivationCoinCount(MainContainer.MetaInventory.CurrentCoin);
        SODatabase.SetEmptyPockets(check.CoinCheck && check.InventoryCheck());
    }

    static void CountSession()
    {
        SODatabase.SessionsFromLastRegularOffer.Add();
        SODatabase.SessionsFromLastLevelProgress.Add();
        if (SODatabase.IsUsersPocketEmpty()) SODatabase.SessionsAfterPocketEmpty.Add();
    }

    static bool HasReason(SpecialOfferCheck check) =>
        (AllHold("RegularOffer", ("CoinCheck", check.CoinCheck), ("InventoryCheck", check.InventoryCheck())) && check.PocketIsLongEmpty())
        || check.LastOfferIsLongAgo() || check.ProgressHasStalled();

    protected override void Bought(Deal deal)
    {
        if (!IsRunning(deal)) return;
        StateOf(deal.Model).Purchase();
        SleepAndRemoveCurrentOffer();
    }
}
