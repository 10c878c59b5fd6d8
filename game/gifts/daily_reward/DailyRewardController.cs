using Wemble.Inventory;
using Wemble.Meta;
using Wemble.Ui;

namespace Wemble.Gifts;

/// <summary>What a turned card brings.</summary>
/// <param name="Cards">All of them, as they lie.</param>
/// <param name="Box">The box on the bar that it reaches, if any.</param>
public sealed record DailyTurn(IReadOnlyList<RewardItem> Cards, Debt Prize, DailyRewardProgressItem? Box, Debt? BoxPrize);

/// <summary>When the daily gift is due, and what it gives.</summary>
public static class DailyRewardController
{
    const int FirstLevel = 12, ReminderHour = 20, RemindedDays = 7;

    static Clock Clock => Run.Current.Clock;

    /// <summary>Its day is spent from here on, whether or not a card is turned.</summary>
    public static void CheckDailyReward()
    {
        if (DailyRewardData.Active ? Clock.Utc <= OnDayAfter(DailyRewardData.LastClaimTime, days: 1, hour: 0) : !TryBegin()) return;
        RemoveUnUsedPref();
        DailyRewardData.LastClaimTime = Clock.Utc;
        MetaPopupWrapper.RequestToShowPopup(PopupName.DailyReward);
        for (int day = 1; day <= RemindedDays; day++)
            NotificationController.NotifIdDailyReward(day).Replace(NotificationHelper.CreateDailyRewardNotification(OnDayAfter(Clock.Utc, day, ReminderHour)));
    }

    static bool TryBegin()
    {
        if (MainContainer.MetaInventory.LastLevel < FirstLevel) return false;
        DailyRewardData.Active = true;
        GiftReports.DailyBegan(FirstLevel);
        return true;
    }

    /// <summary>SAVE: older versions kept one reminder, under this key.</summary>
    static void RemoveUnUsedPref()
    {
        var old = new Reminder("notif_daily_reward");
        NotificationHelper.CancelNotification(old.Id);
        Run.Current.Get<Prefs>().Delete(old.Key);
    }

    /// <summary>By the player's calendar, also across a change to summer time.</summary>
    static DateTimeOffset OnDayAfter(DateTimeOffset moment, int days, int hour) => LocalTime.At(LocalTime.Of(moment).Date.AddDays(days).AddHours(hour));

    /// <summary>All that the turn changes is saved together here; the rest is show.</summary>
    public static DailyTurn Turn(int card)
    {
        var cards = Deal(DailyRewardData.Time, card);
        int day = DailyRewardData.Time % DailyRewardData.Round + 1;
        var box = DailyRewardConfig.Current.ProgressRewards.LastOrDefault(one => one.Day <= day && !DailyRewardData.IsProgressDailyRewardGiven(one.Day));
        if (day == DailyRewardData.Round) DailyRewardData.DeleteProgressDailyRewardsPref();
        else if (box != null) DailyRewardData.SaveProgressDailyRewardGiven(box.Day);
        DailyRewardData.Time++;
        MetaPopupWrapper.RemoveRequestedPopup(nameof(PopupName.DailyReward));
        var ledger = MainContainer.OwedRewards;
        return new(cards, ledger.Owe(GiftReports.Daily, cards[card]), box, box == null ? null : ledger.Owe(GiftReports.Daily, box.Items));
    }

    static List<RewardItem> Deal(int turn, int chosen)
    {
        var config = DailyRewardConfig.Current;
        var chance = Run.Current.GameRandom;
        bool isFixed = turn < config.Days.Length;
        RewardItem[] shuffled = isFixed ? config.Days[turn][1..] : [.. config.Pools.Select(pool => pool[chance.Next(pool.Length)])];
        chance.Shuffle(shuffled);
        List<RewardItem> cards = [.. shuffled];
        if (isFixed) cards.Insert(chosen, config.Days[turn][0]);
        return cards;
    }
}
