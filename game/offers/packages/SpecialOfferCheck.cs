using Wemble.Inventory;
using Wemble.Shop;

namespace Wemble.Offers;

/// <summary>
/// Checks the conditions under which an offer may start. An offer can use each condition or not. A condition that it doesn't use counts as
/// fulfilled, except for <see cref="ProgressHasStalled"/>.
/// </summary>
sealed class SpecialOfferCheck(SOModel model)
{
    static OfferActivation Thresholds => Run.Current.Get<OfferActivation>();

    /// <summary>
    /// Registers the offer's limits for hearts, level and coins. From then on, the game stores when the player reaches them.
    /// </summary>
    public void WatchStartConditions()
    {
        if (model.hasHeartCheck) Thresholds.SetActivationHeartCount(model.id, model.activationHeartCount);
        if (model.hasLevelCheck) Thresholds.SetActivationLevel(model.id, model.activationLevel);
        if (model.hasCoinCheck) Thresholds.SetActivationCoinCount(model.id, model.activationCoinCount);
    }

    /// <summary>Whether the player has ever had as few hearts as the offer asks for.</summary>
    public bool HeartCheck => !model.hasHeartCheck || Thresholds.HasActivationHeartCountReached(model.id);
    public bool ActivationLevelCheck => !model.hasLevelCheck || Thresholds.HasActivationLevelReached(model.id);

    /// <summary>Whether the player has as few coins as the offer asks for.</summary>
    public bool CoinCheck => !model.hasCoinCheck || Thresholds.HasActivationCoinCountReached(model.id);

    /// <summary>Whether the offer suits the player: some are for players who have paid before, others for those who haven't.</summary>
    public bool ConvertedPlayerCheck => !model.hasConversionCheck || model.forConvertedPlayers == SODatabase.IsPlayerConverted();
    public bool DaysFromInstallCheck =>
        !model.hasDaysAfterInstallCheck || SODatabase.InstallDate.Age.TotalDays >= model.requiredDaysAfterInstall;

    /// <summary>Whether few power-ups (bombs, pinwheels, rockets) or few boosters (trowels, rakes, water pipes) are left.</summary>
    public bool InventoryCheck()
    {
        if (!model.hasInventoryCheck) return true;
        var stock = MainContainer.MetaInventory;
        return HasFew([stock.Bomb, stock.Disco, stock.Rocket], model.powerUpsEqualLowerThan, model.twoPowerUpsEqualLowerThan)
            || HasFew([stock.Trowel, stock.Rake, stock.WaterPipe], model.boostersEqualLowerThan, model.twoBoostersEqualLowerThan);
    }

    /// <param name="maxTotal">The player has few if all kinds together are no more than this.</param>
    /// <param name="limitForTwo">The player also has few if two kinds are below this.</param>
    static bool HasFew(int[] counts, int maxTotal, int limitForTwo) =>
        counts.Sum() <= maxTotal || counts.Count(count => count < limitForTwo) >= 2;

    /// <summary>Whether the player has been out of coins and boosters for long enough, in hours and in sessions.</summary>
    public bool PocketIsLongEmpty()
    {
        if (model.hasRequiredHoursAfterPocketEmpty && !IsPocketEmptyForHours()) return false;
        if (model.hasRequiredSessionsAfterPocketEmpty)
        {
            int sessions = SODatabase.SessionsAfterPocketEmpty.Value;
            if (!IsEnough("sessions with empty pockets", sessions, model.requiredSessionsAfterPocketEmpty)) return false;
        }
        return true;
    }

    /// <summary>Whether the player has been out of coins and boosters for enough hours, and has bought nothing in that time.</summary>
    bool IsPocketEmptyForHours()
    {
        bool hasBoughtSince = SODatabase.LastPurchaseTime.Value >= SODatabase.EmptyPocketsTime.Value;
        if (hasBoughtSince) return false;
        double hours = SODatabase.EmptyPocketsTime.Age.TotalHours;
        return IsEnough("hours with empty pockets", hours, model.requiredHoursAfterPocketEmpty);
    }

    /// <summary>Whether the last regular offer was long enough ago, in sessions, hours and levels.</summary>
    public bool LastOfferIsLongAgo()
    {
        if (model.hasRequiredSessionsAfterLastOfferCheck)
        {
            int sessions = SODatabase.SessionsFromLastRegularOffer.Value;
            if (!IsEnough("sessions since the last offer", sessions, model.requiredSessionsAfterLastOffer)) return false;
        }
        if (model.hasRequiredHoursAfterLastOfferCheck)
        {
            double hours = SODatabase.LastRegularOfferEnd.Age.TotalHours;
            if (!IsEnough("hours since the last offer", hours, model.requiredHoursAfterLastOffer)) return false;
        }
        if (model.hasRequiredLevelsAfterLastOfferCheck)
        {
            int levels = SODatabase.GetLevelsFromLastRegularOffer();
            if (!IsEnough("levels since the last offer", levels, model.requiredLevelsAfterLastOffer)) return false;
        }
        return true;
    }

    /// <summary>
    /// Whether the player has had too many sessions without winning a new level. This alone is a reason for an offer, so it is false if the
    /// offer doesn't use this condition.
    /// </summary>
    public bool ProgressHasStalled()
    {
        if (!model.hasRequiredSessionsAfterLastLevelProgressCheck) return false;
        int sessions = SODatabase.SessionsFromLastLevelProgress.Value;
        return IsEnough("sessions without a new level", sessions, model.requiredSessionsAfterLastLevelProgress);
    }

    static bool IsEnough(string what, double value, int required)
    {
        Run.Current.Note($"[SpecialOffer]: {what}: {value:0.#} of {required}");
        return value >= required;
    }
}
