using Wemble.Inventory;
using Wemble.Shop;

namespace Wemble.Offers;

/// <summary>The conditions that an offer's model can set. One that is switched off holds, unless it says otherwise.</summary>
sealed class SpecialOfferCheck(SOModel model)
{
    static OfferActivation Thresholds => Run.Current.Get<OfferActivation>();

    public bool HeartCheck => !model.hasHeartCheck || Thresholds.HasActivationHeartCountReached(model.id);
    public bool ActivationLevelCheck => !model.hasLevelCheck || Thresholds.HasActivationLevelReached(model.id);
    public bool CoinCheck => !model.hasCoinCheck || Thresholds.HasActivationCoinCountReached(model.id);
    public bool ConvertedPlayerCheck => !model.hasConversionCheck || model.forConvertedPlayers == SODatabase.IsPlayerConverted();
    public bool DaysFromInstallCheck => !model.hasDaysAfterInstallCheck || SODatabase.InstallDate.Age.TotalDays >= model.requiredDaysAfterInstall;

    /// <summary>From now on the inventory notes when they are reached.</summary>
    public void RegisterThresholds()
    {
        if (model.hasHeartCheck) Thresholds.SetActivationHeartCount(model.id, model.activationHeartCount);
        if (model.hasLevelCheck) Thresholds.SetActivationLevel(model.id, model.activationLevel);
        if (model.hasCoinCheck) Thresholds.SetActivationCoinCount(model.id, model.activationCoinCount);
    }

    public bool InventoryCheck()
    {
        var stock = MainContainer.MetaInventory;
        return !model.hasInventoryCheck
            || RunsLow([stock.Bomb, stock.Disco, stock.Rocket], model.powerUpsEqualLowerThan, model.twoPowerUpsEqualLowerThan)
            || RunsLow([stock.Trowel, stock.Rake, stock.WaterPipe], model.boostersEqualLowerThan, model.twoBoostersEqualLowerThan);
    }

    static bool RunsLow(int[] counts, int mostInAll, int twoBelow) => counts.Sum() <= mostInAll || counts.Count(count => count < twoBelow) >= 2;

    public bool PocketIsLongEmpty() =>
        (!model.hasRequiredHoursAfterPocketEmpty || (SODatabase.LastPurchase.Value < SODatabase.EmptyPocketsTime.Value
            && Reaches("hours with empty pockets", SODatabase.EmptyPocketsTime.Age.TotalHours, model.requiredHoursAfterPocketEmpty)))
        && (!model.hasRequiredSessionsAfterPocketEmpty
            || Reaches("sessions with empty pockets", SODatabase.SessionsAfterPocketEmpty.Value, model.requiredSessionsAfterPocketEmpty));

    public bool LastOfferIsLongAgo() =>
        (!model.hasRequiredSessionsAfterLastOfferCheck
            || Reaches("sessions since the last offer", SODatabase.SessionsFromLastRegularOffer.Value, model.requiredSessionsAfterLastOffer))
        && (!model.hasRequiredHoursAfterLastOfferCheck
            || Reaches("hours since the last offer", SODatabase.LastRegularOfferEnd.Age.TotalHours, model.requiredHoursAfterLastOffer))
        && (!model.hasRequiredLevelsAfterLastOfferCheck
            || Reaches("levels since the last offer", SODatabase.GetLevelsFromLastRegularOffer(), model.requiredLevelsAfterLastOffer));

    /// <summary>Switched off it fails: it is a reason for an offer all by itself.</summary>
    public bool ProgressHasStalled() => model.hasRequiredSessionsAfterLastLevelProgressCheck
        && Reaches("sessions without a new level", SODatabase.SessionsFromLastLevelProgress.Value, model.requiredSessionsAfterLastLevelProgress);

    static bool Reaches(string what, double value, int required)
    {
        Run.Current.Note($"[SpecialOffer]: {what}: {value:0.#} of {required}");
        return value >= required;
    }
}
