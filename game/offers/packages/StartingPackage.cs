using Wemble.LiveOps;
using Wemble.Shop;

namespace Wemble.Offers;

/// <summary>The starter pack. New players are offered it once. The regular offers wait until it is over.</summary>
public sealed class StartingPackage() : SpecialOffer("starter-pack", "StartingPackage")
{
    /// <summary>
    /// The player's segment when the pack started. The pack stays the same until it ends, even if the player's segment changes.
    /// SAVE: don't change the key name.
    /// </summary>
    static StoredCount SegmentAtStart => new("starting-package-segment-id-key");

    public override string PopupPath => StartingPackagePopup.Path;

    public override SOModel? GetModel()
    {
        int segment = SegmentAtStart.IsSet ? SegmentAtStart.Value : SegmentDeterminator.GetSegmentID();
        var defaultModel = Array.Find(DefaultModels, model => model.segmentID == segment);
        return defaultModel == null ? null : PreferServerVersion(defaultModel);
    }

    protected override OfferState StateOf(SOModel model) => SODatabase.StartingOffer(model.id);

    /// <summary>
    /// Whether the pack is over, so that the regular offers may come. It also counts as over if the player's segment has no pack, or if the
    /// server has switched it off before it started.
    /// </summary>
    public override bool Rest()
    {
        var model = GetModel();
        if (model == null) return true;
        if (StateOf(model).Finished.IsSet) return true;
        return !ABTestRepository.StarterPackActivision.IsOn && !StateOf(model).Active.IsSet;
    }

    public override void Init()
    {
        var model = GetModel();
        if (model == null) return;
        new SpecialOfferCheck(model).WatchStartConditions();
        if (StateOf(model).Purchased.IsSet) return;
        bool hasExpired = ShowOrExpire(model);
        if (hasExpired) SegmentAtStart.Reset();
    }

    /// <summary>Whether the starter pack may start now.</summary>
    public override bool Check()
    {
        var model = GetModel();
        if (model == null) return false;
        var check = new SpecialOfferCheck(model);
        var state = StateOf(model);
        Run.Current.Note($"[StartingOffer]: ModelName: {model.id}");

        // Only the first check in a session can succeed. If it fails, the pack must wait for the next session.
        bool isFirstCheckInSession = SOSessionManager.NewSession(model.id);
        return LogAndCheckAll("StartingOffer",
            ("ABTestRepo Activation Check", ABTestRepository.StarterPackActivision.IsOn),
            ("NewSessionCheck", isFirstCheckInSession),
            ("EnabledCheck", model.enabled),
            ("PurchasedCheck", !state.Purchased.IsSet),
            ("FinishedCheck", !state.Finished.IsSet),
            ("HeartCheck", check.HeartCheck),
            ("ActivationLevelCheck", check.ActivationLevelCheck),
            ("DaysFromInstallCheck", check.DaysFromInstallCheck),
            ("ConvertedPlayerCheck", check.ConvertedPlayerCheck),
            ("CoinCheck", check.CoinCheck),
            ("ActivationCheck", !state.Active.IsSet));
    }

    public override Deal? Activate()
    {
        SegmentAtStart.Set(SegmentDeterminator.GetSegmentID());
        return base.Activate();
    }

    protected override void OnBought(Deal deal) => StateOf(deal.Model).Purchase();
}
