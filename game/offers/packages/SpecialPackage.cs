using Wemble.Shop;

namespace Wemble.Offers;

/// <summary>An offer that comes once. When it ends unbought, another of its models may still come, if the player has become a buyer.</summary>
public sealed class SpecialPackage() : SpecialOffer("special-offer", "SpecialPackage")
{
    public override string PopupPath => SpecialPackagePopup.Path;

    /// <summary>The one that runs stays, also for a player who buys something else meanwhile.</summary>
    public override SOModel? GetModel() => Running ?? Fitting;

    SOModel? Running => Array.Find(GetAllModels(), model => StateOf(model).Active.IsSet);
    SOModel? Fitting => Array.Find(GetAllModels(), model => new SpecialOfferCheck(model).ConvertedPlayerCheck) ?? DefaultModels.FirstOrDefault();
    bool IsPurchased => GetAllModels().Any(model => StateOf(model).Purchased.IsSet);

    public override void Init()
    {
        if (Fitting is { } next) new SpecialOfferCheck(next).RegisterThresholds();
        if (IsPurchased) return;
        if ((Running ?? Array.Find(GetAllModels(), TakeUp)) is { } model) ShowOrExpire(model);
    }

    public override bool Check() =>
        ABTestRepository.SpecialOfferActivision.IsOn && GetModel() is { } model && SOSessionManager.NewSession(model.id) && model.enabled && !IsPurchased
        && StateOf(model) is { Finished.IsSet: false, Active.IsSet: false }
        && new SpecialOfferCheck(model) is { HeartCheck: true, ActivationLevelCheck: true, DaysFromInstallCheck: true, CoinCheck: true };

    protected override void Bought(Deal deal)
    {
        if (Running == null || IsRunning(deal)) StateOf(deal.Model).Purchase();
    }
}
