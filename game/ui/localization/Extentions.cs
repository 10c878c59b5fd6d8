using System.Globalization;
using Wemble.Inventory;

namespace Wemble.Ui;

/// <summary>Turns days, amounts and times into text. The digits are Western ones. The caller converts them for Persian.</summary>
public static class Extentions
{
    const int LastOrdinal = 30;

    /// <summary>"First", "second" and so on, up to the thirtieth. Used for the days of the subscription.</summary>
    public static string ToOrdinalStr(int number) => number is >= 1 and <= LastOrdinal
        ? Run.Current.Get<Localization>().Get($"Fixed/Ordinal/{number}")
        : throw new NotImplementedException("Try to come up with a dynamic way of doing this");

    /// <summary>
    /// Returns the amount of a reward, such as "1,000". For a booster that is free for a while, returns how long: "2 hours", for example.
    /// </summary>
    /// <param name="numbersOnly">Leaves out "hours" or "minutes".</param>
    /// <param name="seperators">Whether amounts get separators for thousands.</param>
    public static string GetText(RewardItem item, bool numbersOnly, bool seperators)
    {
        if (!item.IsInfiniteForMinutes)
        {
            bool hasSeparators = seperators && item.Type <= RewardType.Star;  // the types after Star, such as tickets, never have them
            return item.Value.ToString(hasSeparators ? "n0" : "d", CultureInfo.InvariantCulture);
        }
        int wholeHours = item.Value / 60;
        var (count, unit) = wholeHours > 0
            ? (wholeHours, LocalizationTerms.General.Utils.Time.Hour)
            : (item.Value, LocalizationTerms.General.Utils.Time.Minute);
        return numbersOnly ? $"{count}" : $"{count} {unit}";
    }

    /// <summary>The time left, in its largest unit only: "3 hours" for three hours and ten minutes.</summary>
    public static string GetRemainingTime(TimeSpan span) => span switch
    {
        { Days: >= 2 } => $"{span.Days} {LocalizationTerms.General.Utils.Time.Days}",
        { Days: 1 } => $"1 {LocalizationTerms.General.Utils.Time.TimerDay}",
        { Hours: >= 1 } => $"{span.Hours} {LocalizationTerms.General.Utils.Time.Hour}",
        { Minutes: >= 1 } => $"{span.Minutes} {LocalizationTerms.General.Utils.Time.Minute}",
        _ => $"{span.Seconds} {LocalizationTerms.General.Utils.Time.Second}",
    };
}
