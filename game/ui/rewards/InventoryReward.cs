using Wemble.Inventory;
using static Wemble.Host.Parts;

namespace Wemble.Ui;

/// <summary>Makes the picture and the amount of a reward, for all lists of rewards.</summary>
public static class InventoryReward
{
    /// <summary>The width of a reward as a multiple of its picture, so that the longest amounts fit.</summary>
    public const float WidthShare = 1.6f;

    /// <summary>Cosmetic rewards have no amount, so their picture can be larger.</summary>
    const float CosmeticShare = 1.5f;

    /// <param name="size">The size of the picture.</param>
    public static Component Make(RewardItem item, float size = 90)
    {
        bool isCosmetic = item.Type == RewardType.Cosmetic;
        var picture = Picture(item, size * (isCosmetic ? CosmeticShare : 1));
        var amount = isCosmetic ? null : AmountLabel(item, size * .4f);
        return Column(size * .04f, picture, amount).Wide(size * WidthShare).Named($"{item.Type}");
    }

    /// <summary>The picture of a reward. For rewards without one, it is free space: their features show pictures of their own.</summary>
    public static Component Picture(RewardItem item, float size)
    {
        if (item is { Type: RewardType.Cosmetic, TaskModel: { } task }) return Icon(task.TaskIcon, size);
        var picture = Run.Current.Get<SpriteContainer>().GetRewardIcon(item.Type);
        return picture != null ? Icon(picture, size) : Space(size, size);
    }

    /// <summary>The amount as "x3" or "+ 3". For boosters that are free for a while, the time, such as "1 h and 30 min".</summary>
    /// <param name="onlyMinutes">Shows the time in minutes only.</param>
    public static string Amount(RewardItem item, bool onlyMinutes = false, bool plus = false)
    {
        if (item.IsInfiniteForMinutes)
        {
            string time = onlyMinutes ? Minutes(item.Value) : HoursAndMinutes(item.Value);
            return PersianUtil.ToLocalizeNumbers(time);
        }
        return plus ? $"+ {Kit.Digits(item.Value)}" : Kit.Times(item.Value);
    }

    /// <summary>
    /// A label with the amount. Hours and minutes stand on two lines: on one line their letters would have to be too small.
    /// </summary>
    public static Label AmountLabel(RewardItem item, float size)
    {
        bool hasHoursAndMinutes = item is { IsInfiniteForMinutes: true, Value: > 60 } && item.Value % 60 > 0;
        if (!hasHoursAndMinutes) return Text(Amount(item)).Sized(size).OneLine();
        string hours = HoursAndMinutes(item.Value / 60 * 60);
        string minutes = Minutes(item.Value % 60);
        string twoLines = $"{hours} {LocalizationTerms.General.Utils.divider}\n{minutes}";
        return Text(PersianUtil.ToLocalizeNumbers(twoLines)).Sized(size * .7f);
    }

    static string HoursAndMinutes(int minutes)
    {
        string rest = Minutes(minutes % 60);
        if (minutes < 60) return rest;
        string hours = $"{minutes / 60} {LocalizationTerms.General.Utils.Time.Hour}";
        return rest.Length == 0 ? hours : $"{hours} {LocalizationTerms.General.Utils.divider} {rest}";
    }

    static string Minutes(int minutes) => minutes <= 0 ? "" : $"{minutes} {LocalizationTerms.General.Utils.Time.Min}";
}
