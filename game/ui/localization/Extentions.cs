using System.Globalization;
using Wemble.Inventory;

namespace Wemble.Ui;

/// <summary>Days, amounts and times in words. Digits stay Western: who shows them converts them.</summary>
public static class Extentions
{
    const int LastOrdinal = 30;

    /// <summary>The days of a month's card.</summary>
    public static string ToOrdinalStr(int number) => number is >= 1 and <= LastOrdinal
        ? Run.Current.Get<Localization>().Get($"Fixed/Ordinal/{number}")
        : throw new NotImplementedException("Try to come up with a dynamic way of doing this");

    /// <summary>Times are cut to whole hours, from one hour on.</summary>
    public static string GetText(RewardItem item, bool numbersOnly, bool seperators)
    {
        if (!item.IsInfiniteForMinutes) return item.Value.ToString(seperators && item.Type <= RewardType.Star ? "n0" : "d", CultureInfo.InvariantCulture);
        var (count, unit) = item.Value >= 60 ? (item.Value / 60, LocalizationTerms.General.Utils.Time.Hour) : (item.Value, LocalizationTerms.General.Utils.Time.Minute);
        return numbersOnly ? $"{count}" : $"{count} {unit}";
    }

    /// <summary>In its largest unit alone.</summary>
    public static string GetRemainingTime(TimeSpan span) => span switch
    {
        { Days: >= 2 } => $"{span.Days} {LocalizationTerms.General.Utils.Time.Days}",
        { Days: 1 } => $"1 {LocalizationTerms.General.Utils.Time.TimerDay}",
        { Hours: >= 1 } => $"{span.Hours} {LocalizationTerms.General.Utils.Time.Hour}",
        { Minutes: >= 1 } => $"{span.Minutes} {LocalizationTerms.General.Utils.Time.Minute}",
        _ => $"{span.Seconds} {LocalizationTerms.General.Utils.Time.Second}",
    };
}
