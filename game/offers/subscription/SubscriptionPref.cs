namespace Wemble.Offers;

/// <summary>
/// The saved state of the subscription card. SAVE: don't change the key names. Dates are saved as ticks in local time, and "-1" means none.
/// </summary>
static class SubscriptionPref
{
    const string ActiveKey = "subscription_card_active", StartKey = "subscription_card_activate", LastUseKey = "subscription_card_last_use",
        GiftsKey = "subscription_card_gifts";

    public static bool IsActive { get => Stored.Bool(ActiveKey); set => Stored.Set(ActiveKey, value); }

    public static DateTime? StartDate { get => Read(StartKey); set => Write(StartKey, value); }
    public static DateTime? LastUseDate { get => Read(LastUseKey); set => Write(LastUseKey, value); }

    /// <summary>How many daily gifts the player has paid for and not claimed yet.</summary>
    public static int GiftsLeft
    {
        get => Stored.Has(GiftsKey) ? Stored.Count(GiftsKey) : DaysLeft;
        set => Stored.SetCount(GiftsKey, value);
    }

    /// <summary>
    /// The days until the card ends. Old versions of the game didn't store the number of gifts. Their cards had one gift for each day, so
    /// this is also the number of gifts left.
    /// </summary>
    static int DaysLeft
    {
        get
        {
            if (StartDate is not { } start) return 0;
            var lastDay = start.Date.AddDays(SubscriptionLogic.Days);
            return Math.Clamp((lastDay - LocalTime.Now.Date).Days, 0, SubscriptionLogic.GiftsOfACard);
        }
    }

    /// <summary>
    /// Reads a date. A date in the future isn't corrected, because nobody knows whether the clock was wrong when the date was saved, or is
    /// wrong now.
    /// </summary>
    static DateTime? Read(string key)
    {
        long ticks = Stored.Long(key);
        return ticks > 0 && ticks <= DateTime.MaxValue.Ticks ? new(ticks) : null;
    }

    static void Write(string key, DateTime? date) => Stored.SetLong(key, date?.Ticks ?? -1);
}
