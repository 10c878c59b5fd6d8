namespace Wemble.Offers;

/// <summary>
/// The saved state of the subscription card. SAVE: don't change the key names. Dates are saved as ticks in local time, and "-1" means none.
/// </summary>
static class SubscriptionPref
{
    const string ActiveKey = "subscription_card_active", StartKey = "subscription_card_activate", LastUseKey = "subscription_card_last_use",
        MoreKey = "subscription_card_more", GiftsKey = "subscription_card_gifts",
        LaterStartsKey = "subscription_card_later_starts", SeenDaysKey = "subscription_card_seen_days";

    /// <summary>Whether the player has ever had a card. It stays true when the card has ended.</summary>
    public static bool HasHadCard { get => Stored.Bool(ActiveKey); set => Stored.Set(ActiveKey, value); }

    /// <summary>When the player bought the card.</summary>
    public static DateTime? StartDate { get => Read(StartKey); set => Write(StartKey, value); }

    /// <summary>When the player last claimed a gift or bought a card.</summary>
    public static DateTime? LastUseDate { get => Read(LastUseKey); set => Write(LastUseKey, value); }

    /// <summary>Later days than <see cref="StartDate"/> on which the card may begin. Empty unless the clock was set back.</summary>
    public static DateTime[] PossibleLaterStarts
    {
        get => Stored.CachedJson<DateTime[]>(LaterStartsKey) ?? [];
        set => Stored.SetJson(LaterStartsKey, value);
    }

    /// <summary>
    /// First the day on which the map was last opened. After it, later days on which the map was opened before the clock was set back.
    /// </summary>
    public static DateTime[] SeenDays
    {
        get => Stored.CachedJson<DateTime[]>(SeenDaysKey) ?? [];
        set => Stored.SetJson(SeenDaysKey, value);
    }

    /// <summary>How many further cards the player has bought while a card was valid. Each adds thirty days.</summary>
    public static int FollowingCards { get => Stored.Count(MoreKey); set => Stored.SetCount(MoreKey, value); }

    /// <summary>
    /// How many daily gifts the player has paid for and not claimed yet. Old versions of the game didn't store this number. Their cards
    /// begin with all gifts.
    /// </summary>
    public static int GiftsLeft
    {
        get => Stored.Count(GiftsKey, StartDate == null ? 0 : SubscriptionLogic.DaysPerCard * (1 + FollowingCards));
        set => Stored.SetCount(GiftsKey, value);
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
