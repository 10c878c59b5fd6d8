namespace Wemble.Offers;

/// <summary>SAVE: the key names; dates are counts of ticks in local time, "-1" for none.</summary>
static class SubscriptionPref
{
    const string ActiveKey = "subscription_card_active", StartKey = "subscription_card_activate", LastUseKey = "subscription_card_last_use",
        MoreKey = "subscription_card_more", GiftsKey = "subscription_card_gifts";

    /// <summary>Of one card.</summary>
    public static readonly TimeSpan Length = TimeSpan.FromDays(SubscriptionLogic.Days);

    public static bool IsActive { get => Stored.Bool(ActiveKey); set => Stored.Set(ActiveKey, value); }

    public static DateTime? StartDate { get => Read(StartKey); set => Write(StartKey, value); }
    public static DateTime? LastUseDate { get => Read(LastUseKey); set => Write(LastUseKey, value); }

    /// <summary>Cards that were paid for while one ran: it lasts on.</summary>
    public static int More { get => Stored.Count(MoreKey); set => Stored.SetCount(MoreKey, value); }

    /// <summary>Daily gifts that were paid for and not yet taken. Earlier versions went by the days alone.</summary>
    public static int GiftsLeft { get => Stored.Count(GiftsKey, StartDate == null ? 0 : SubscriptionLogic.Days * (1 + More)); set => Stored.SetCount(GiftsKey, value); }

    /// <summary>As it was written, also where it lies ahead: either clock may have been the wrong one.</summary>
    static DateTime? Read(string key) => Stored.Number(key) is > 0 and var ticks && ticks <= DateTime.MaxValue.Ticks ? new(ticks) : null;
    static void Write(string key, DateTime? date) => Stored.SetNumber(key, date?.Ticks ?? -1);
}
