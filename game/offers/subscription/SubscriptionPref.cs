namespace Wemble.Offers;

/// <summary>SAVE: the key names; dates are counts of ticks in local time, "-1" for none.</summary>
static class SubscriptionPref
{
    const string ActiveKey = "subscription_card_active", StartKey = "subscription_card_activate", LastUseKey = "subscription_card_last_use",
        GiftsKey = "subscription_card_gifts";

    public static bool IsActive { get => Stored.Bool(ActiveKey); set => Stored.Set(ActiveKey, value); }

    public static DateTime? StartDate { get => Read(StartKey); set => Write(StartKey, value); }
    public static DateTime? LastUseDate { get => Read(LastUseKey); set => Write(LastUseKey, value); }

    /// <summary>Daily gifts that were paid for and not yet taken.</summary>
    public static int GiftsLeft { get => Stored.Has(GiftsKey) ? Stored.Count(GiftsKey) : DaysLeft; set => Stored.SetCount(GiftsKey, value); }

    /// <summary>Earlier versions stored no number of gifts: their card had one on each of its days.</summary>
    static int DaysLeft => StartDate is { } start
        ? Math.Clamp((start.Date.AddDays(SubscriptionLogic.Days) - LocalTime.Now.Date).Days, 0, SubscriptionLogic.GiftsOfACard) : 0;

    /// <summary>As it was written, also where it lies ahead: either clock may have been the wrong one.</summary>
    static DateTime? Read(string key) => Stored.Long(key) is > 0 and var ticks && ticks <= DateTime.MaxValue.Ticks ? new(ticks) : null;
    static void Write(string key, DateTime? date) => Stored.SetLong(key, date?.Ticks ?? -1);
}
