namespace Wemble.Offers;

/// <summary>SAVE: the key names; dates are counts of ticks in local time, "-1" for none.</summary>
static class SubscriptionPref
{
    const string ActiveKey = "subscription_card_active", StartKey = "subscription_card_activate", LastUseKey = "subscription_card_last_use",
        MoreKey = "subscription_card_more", GiftsKey = "subscription_card_gifts",
        LaterStartsKey = "subscription_card_later_starts", SeenDaysKey = "subscription_card_seen_days";

    public static bool IsActive { get => Stored.Bool(ActiveKey); set => Stored.Set(ActiveKey, value); }

    public static DateTime? StartDate { get => Read(StartKey); set => Write(StartKey, value); }
    public static DateTime? LastUseDate { get => Read(LastUseKey); set => Write(LastUseKey, value); }

    /// <summary>
    /// The days after <see cref="StartDate"/> that the clock had shown before the purchase. There are some if the clock was set back before it.
    /// </summary>
    public static DateTime[] LaterStarts { get => Stored.Kept<DateTime[]>(LaterStartsKey) ?? []; set => Stored.SetJson(LaterStartsKey, value); }

    /// <summary>The day on which the map was last opened, then the later days on which it had been opened before the clock was set back.</summary>
    public static DateTime[] SeenDays { get => Stored.Kept<DateTime[]>(SeenDaysKey) ?? []; set => Stored.SetJson(SeenDaysKey, value); }

    /// <summary>How many cards were paid for while this one ran. Each prolongs it.</summary>
    public static int More { get => Stored.Count(MoreKey); set => Stored.SetCount(MoreKey, value); }

    /// <summary>Daily gifts that were paid for and not yet taken. Earlier versions of the game stored only the dates.</summary>
    public static int GiftsLeft { get => Stored.Count(GiftsKey, StartDate == null ? 0 : SubscriptionLogic.Days * (1 + More)); set => Stored.SetCount(GiftsKey, value); }

    /// <summary>As it was written, also where it lies ahead: either clock may have been the wrong one.</summary>
    static DateTime? Read(string key) => Stored.Number(key) is > 0 and var ticks && ticks <= DateTime.MaxValue.Ticks ? new(ticks) : null;
    static void Write(string key, DateTime? date) => Stored.SetNumber(key, date?.Ticks ?? -1);
}
