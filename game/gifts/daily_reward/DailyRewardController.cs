using Wemble.Inventory;
using Wemble.Meta;
using Wemble.Ui;

namespace Wemble.Gifts;

/// <summary>What the player gets after choosing one of the cards.</summary>
/// <param name="CardRewards">The rewards of all cards, in the order in which the cards lie. The player gets only the chosen one.</param>
/// <param name="IsFixed">Whether the player would have got the same reward with every other card.</param>
/// <param name="ChosenReward">The reward of the chosen card.</param>
/// <param name="Box">The box on the progress bar that the player has reached, or null.</param>
/// <param name="BoxRewards">The content of that box.</param>
public sealed record DailyRewardResult(
    IReadOnlyList<RewardItem> CardRewards, bool IsFixed, Debt ChosenReward, DailyRewardProgressItem? Box, Debt? BoxRewards);

/// <summary>Decides when the player gets the daily reward, and what it contains.</summary>
public static class DailyRewardController
{
    const int FirstLevel = 12;

    /// <summary>The hour of the day at which the player is reminded of the reward, and for how many days.</summary>
    const int ReminderHour = 20, ReminderDays = 7;

    static Clock Clock => Run.Current.Clock;

    /// <summary>When the dialog was last requested, whether or not the player then turned a card.</summary>
    static DateTimeOffset LastRequestTime
    {
        get => DailyRewardData.LastClaimTime;
        set => DailyRewardData.LastClaimTime = value;
    }

    /// <summary>Called when the map opens. Requests the dialog once a day.</summary>
    public static void CheckDailyReward()
    {
        bool isDue = DailyRewardData.Active ? IsNewDay() : TryActivate();
        if (!isDue) return;

        RemoveReminderOfOldVersions();
        LastRequestTime = Clock.Utc;
        MetaPopupWrapper.RequestToShowPopup(PopupName.DailyReward);
        for (int day = 1; day <= ReminderDays; day++)
        {
            var reminderTime = OnDayAfter(Clock.Utc, day, ReminderHour);
            NotificationController.NotifIdDailyReward(day).Replace(NotificationHelper.CreateDailyRewardNotification(reminderTime));
        }
    }

    static bool IsNewDay() => Clock.Utc > OnDayAfter(LastRequestTime, days: 1, hour: 0);

    /// <summary>Starts the daily rewards if the player's level is high enough.</summary>
    static bool TryActivate()
    {
        if (MainContainer.MetaInventory.LastLevel < FirstLevel) return false;
        DailyRewardData.Active = true;
        GiftReports.DailyRewardsStarted(FirstLevel);
        return true;
    }

    /// <summary>Removes the reminder of older versions. They had only one, with this key. SAVE: don't change the key name.</summary>
    static void RemoveReminderOfOldVersions()
    {
        var oldReminder = new Reminder("notif_daily_reward");
        NotificationHelper.CancelNotification(oldReminder.NotificationId);
        Run.Current.Get<Prefs>().Delete(oldReminder.Key);
    }

    /// <summary>
    /// An hour on a later day in the player's local time. The hour is right even if summer time starts or ends before that day.
    /// </summary>
    static DateTimeOffset OnDayAfter(DateTimeOffset time, int days, int hour)
    {
        var day = LocalTime.Of(time).Date.AddDays(days);
        return LocalTime.At(day.AddHours(hour));
    }

    /// <summary>
    /// Called when the player has chosen a card. Stores the rewards as debts and counts the day. The dialog only shows the result.
    /// </summary>
    public static DailyRewardResult GiveReward(int chosenIndex)
    {
        int claimCount = DailyRewardData.Time;  // despite its name, this is a number of rewards
        var cardRewards = DrawCards(claimCount, chosenIndex);

        int day = claimCount % DailyRewardData.DaysPerRound + 1;
        var box = FindBoxToGive(day);

        // The last day ends the round. Forget which boxes were given, so that the player can get all of them again in the next round.
        if (day == DailyRewardData.DaysPerRound) DailyRewardData.DeleteProgressDailyRewardsPref();
        else if (box != null) DailyRewardData.SaveProgressDailyRewardGiven(box.Day);

        DailyRewardData.Time = claimCount + 1;
        MetaPopupWrapper.RemoveRequestedPopup(nameof(PopupName.DailyReward));  // the dialog needn't open again after a restart
        var chosenReward = MainContainer.OwedRewards.Owe(GiftReports.DailyRewardSource, cardRewards[chosenIndex]);
        var boxRewards = box == null ? null : MainContainer.OwedRewards.Owe(GiftReports.DailyRewardSource, box.Items);
        return new(cardRewards, IsFixed(claimCount), chosenReward, box, boxRewards);
    }

    /// <summary>Finds the last box on the progress bar whose day is reached and that wasn't given yet. Null if there is none.</summary>
    static DailyRewardProgressItem? FindBoxToGive(int day) => DailyRewardConfig.Current.ProgressRewards
        .LastOrDefault(box => box.Day <= day && !DailyRewardData.IsProgressDailyRewardGiven(box.Day));

    /// <summary>Whether the reward of this day is fixed, as on each of the first days.</summary>
    static bool IsFixed(int claimCount) => claimCount < DailyRewardConfig.Current.Days.Length;

    /// <summary>
    /// Draws the rewards of the cards. Each of the first days has its own fixed list, and the player gets the first reward of that list,
    /// whichever card is chosen. Later each card is drawn from its own pool.
    /// </summary>
    /// <param name="claimCount">How many daily rewards the player has got before.</param>
    static List<RewardItem> DrawCards(int claimCount, int chosenIndex)
    {
        var config = DailyRewardConfig.Current;
        var random = Run.Current.GameRandom;
        if (IsFixed(claimCount))
        {
            var rewards = config.Days[claimCount];
            var otherRewards = rewards[1..];
            random.Shuffle(otherRewards);
            List<RewardItem> cards = [.. otherRewards];
            cards.Insert(chosenIndex, rewards[0]);
            return cards;
        }
        RewardItem[] drawnRewards = [.. config.Pools.Select(pool => pool[random.Next(pool.Length)])];
        random.Shuffle(drawnRewards);
        return [.. drawnRewards];
    }
}
