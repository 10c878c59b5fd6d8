using Wemble.LiveOps;
using Wemble.Shop;

namespace Wemble.Offers;

/// <summary>The starter pack: once, for new players. The regular offers wait until it has finished.</summary>
public sealed class StartingPackage() : SpecialOffer("starter-pack", "StartingPackage")
{
    /// <summary>A pack keeps the segment that it was chosen for: a wrong clock may end it too early. SAVE: the key name.</summary>
    static StoredCount Segment => new("starting-package-segment-id-key");

    public override string PopupPath => StartingPackagePopup.Path;

    public override SOModel? GetModel()
    {
        int segment = Segment.IsSet ? Segment.Value : SegmentDeterminator.GetSegmentID();
        return Array.Find(DefaultModels, model => model.segmentID == segment) is { } own ? InForce(own) : null;
    }

    protected override OfferState StateOf(SOModel model) => SODatabase.StartingOffer(model.id);

    /// <summary>It has finished, the player's segment has none, or the server has switched it off before it began.</summary>
    public override bool Rest() =>
        GetModel() is not { } model || StateOf(model).Finished.IsSet || (!ABTestRepository.StarterPackActivision.IsOn && !StateOf(model).Active.IsSet);

    public override void Init()
    {
        if (GetModel() is not { } model) return;
        new SpecialOfferCheck(model).RegisterThresholds();
        TakeUp(model);
        if (!StateOf(model).Purchased.IsSet) ShowOrExpire(model);
    }

    public override bool Check()
    {
        if (GetModel() is not { } model) return false;
        var (check, state) = (new SpecialOfferCheck(model), StateOf(model));
        Run.Current.Note($"[StartingOffer]: ModelName: {model.id}");
        return AllHold("StartingOffer",
            ("ABTestRepo Activation Check", ABTestRepository.StarterPackActivision.IsOn), ("NewSessionCheck", SOSessionManager.NewSession(model.id)), ("EnabledCheck", model.enabled),
            ("PurchasedCheck", !state.Purchased.IsSet), ("FinishedCheck", !state.Finished.IsSet),
            ("HeartCheck", check.HeartCheck), ("ActivationLevelCheck", check.ActivationLevelCheck),
            ("DaysFromInstallCheck", check.DaysFromInstallCheck), ("ConvertedPlayerCheck", check.ConvertedPlayerCheck),
            ("CoinCheck", check.CoinCheck), ("ActivationCheck", !state.Active.IsSet));
    }

    public override Deal? Activate()
    {
        Segment.Set(SegmentDeterminator.GetSegmentID());
        return base.Activate();
    }

    protected override void Bought(Deal deal) => StateOf(deal.Model).Purchase();
}
