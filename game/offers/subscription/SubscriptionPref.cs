namespace Wemble.Offers;

/// <summary>SAVE: the key names; dates are counts of ticks in local time, "-1" for none.</summary>
static class SubscriptionPref
{
    const string ActiveKey = "subscription_card_active", StartKey = "subscription_card_activate", LastUseKey = "subscription_card_last_use",
        MoreKey = "subscription_card_more", GivenKey = "subscription_card_given";

    /// <summary>Of one card.</summary>
    public static readonly TimeSpan Length = TimeSpan.FromDays(SubscriptionLogic.Days);

    /// <summary>The card.</summary>
    public static StoredPeriod Period => new("subscription_card", Run.Current.Get<Prefs>(), () => [ActiveKey, StartKey, LastUseKey, MoreKey, GivenKey]);

    public static bool IsActive { get => Stored.Bool(ActiveKey); set => Stored.Set(ActiveKey, value); }

    public static DateTime? StartDate { get => Stored.LocalTicks(StartKey); set => Write(StartKey, value); }

    /// <summary>As it was written: a gift of another date is not today's, whichever of the two is wrong.</summary>
    public static DateTime? LastUseDate { get => Stored.Number(LastUseKey) is > 0 and var ticks && ticks <= DateTime.MaxValue.Ticks ? new(ticks) : null; set => Write(LastUseKey, value); }

    /// <summary>Cards that were paid for while one ran: it lasts on.</summary>
    public static int More { get => Stored.Count(MoreKey); set => Stored.SetCount(MoreKey, value); }

    /// <summary>Daily gifts of this card so far.</summary>
    public static int Given { get => Stored.Count(GivenKey); set => Stored.Set(GivenKey, value); }

    static void Write(string key, DateTime? date) => Stored.SetNumber(key, date?.Ticks ?? -1);
}
