using Wemble.Shop;

namespace Wemble.Offers;

/// <summary>
/// An offer that comes only once. There is one model for players who have paid before, and one for those who haven't. If a player lets the
/// first one end and pays for something else later, the other one may still come.
/// </summary>
public sealed class SpecialPackage() : SpecialOffer("special-offer", "SpecialPackage")
{
    public override string PopupPath => SpecialPackagePopup.Path;

    /// <summary>An active offer stays, even if the player has paid for something else meanwhile and another model would suit now.</summary>
    public override SOModel? GetModel() => ActiveModel ?? SuitableModel;

    SOModel? ActiveModel => Array.Find(GetAllModels(), model => StateOf(model).Active.IsSet);

    SOModel? SuitableModel =>
        Array.Find(GetAllModels(), model => new SpecialOfferCheck(model).ConvertedPlayerCheck) ?? DefaultModels.FirstOrDefault();

    bool IsPurchased => GetAllModels().Any(model => StateOf(model).Purchased.IsSet);

    public override void Init()
    {
        if (SuitableModel is { } suitable) new SpecialOfferCheck(suitable).WatchStartConditions();
        if (IsPurchased) return;
        if (ActiveModel is { } active) ShowOrExpire(active);
    }

    /// <summary>Whether the offer may start now. Each model is checked only once in a session, and later calls return false.</summary>
    public override bool Check()
    {
        if (!ABTestRepository.SpecialOfferActivision.IsOn) return false;
        var model = GetModel();
        if (model == null) return false;
        bool isFirstCheckInSession = SOSessionManager.NewSession(model.id);
        if (!isFirstCheckInSession) return false;  // if the first check fails, the offer waits for the next session
        if (!model.enabled || IsPurchased) return false;
        var state = StateOf(model);
        if (state.Finished.IsSet || state.Active.IsSet) return false;
        var check = new SpecialOfferCheck(model);
        return check.HeartCheck && check.ActivationLevelCheck && check.DaysFromInstallCheck && check.CoinCheck;
    }

    protected override void OnBought(Deal deal)
    {
        // A late payment for an earlier offer must not end the one that is active now.
        if (ActiveModel == null || IsActive(deal)) StateOf(deal.Model).Purchase();
    }
}
