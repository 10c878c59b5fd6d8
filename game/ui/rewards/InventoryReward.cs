using Wemble.Inventory;
using static Wemble.Host.Parts;

namespace Wemble.Ui;

/// <summary>One reward wherever rewards are listed: its picture and how much of it.</summary>
public static class InventoryReward
{
    /// <summary>Room for the longest words, in shares of the picture.</summary>
    public const float WidthShare = 1.6f;

    /// <summary>Something for the garden has no amount: its picture takes that room too.</summary>
    const float CosmeticShare = 1.5f;

    public static Component Make(RewardItem item, float size = 90) =>
        Column(size * .04f, Picture(item, size * (item.Type == RewardType.Cosmetic ? CosmeticShare : 1)), item.Type == RewardType.Cosmetic ? null : AmountLabel(item, size * .4f))
            .Wide(size * WidthShare).Named($"{item.Type}");

    /// <summary>For features whose kinds have pictures of their own: room without one.</summary>
    public static Component Picture(RewardItem item, float size) =>
        item is { Type: RewardType.Cosmetic, TaskModel: { } task } ? Icon(task.TaskIcon, size)
        : Run.Current.Get<SpriteContainer>().GetRewardIcon(item.Type) is { } picture ? Icon(picture, size) : Space(size, size);

    /// <summary>"×3", or "+ 3"; how long for the kinds that are free for a while: "1 h and 30 min".</summary>
    public static string Amount(RewardItem item, bool onlyMinutes = false, bool plus = false) =>
        item.IsInfiniteForMinutes ? PersianUtil.EnglishToArabicNumber(onlyMinutes ? Minutes(item.Value) : Length(item.Value))
        : plus ? $"+ {Kit.Digits(item.Value)}" : Kit.Times(item.Value);

    /// <summary>Hours with minutes take two lines: in one they would shrink to half their neighbours' size.</summary>
    public static Label AmountLabel(RewardItem item, float size) =>
        item is { IsInfiniteForMinutes: true, Value: > 60 } && item.Value % 60 > 0
            ? Text(PersianUtil.EnglishToArabicNumber($"{Length(item.Value / 60 * 60)}\n{Minutes(item.Value % 60)}")).Sized(size * .7f)
            : Text(Amount(item)).Sized(size).OneLine();

    static string Length(int minutes)
    {
        string rest = Minutes(minutes % 60);
        if (minutes < 60) return rest;
        string hours = $"{minutes / 60} {LocalizationTerms.General.Utils.Time.Hour}";
        return rest.Length == 0 ? hours : $"{hours} {LocalizationTerms.General.Utils.divider} {rest}";
    }

    static string Minutes(int minutes) => minutes <= 0 ? "" : $"{minutes} {LocalizationTerms.General.Utils.Time.Min}";
}
