using Wemble.Inventory;
using static Wemble.Host.Parts;

namespace Wemble.Ui;

/// <summary>One line of what a chest holds: a small picture with "×3", or with the endless sign and its minutes.</summary>
public static class ChestRewardItem
{
    public const float Width = 120;
    const float PictureSize = 84, WordsSize = 34, SignSize = 40;

    /// <summary>All lines of a chest side by side, for a bubble.</summary>
    /// <param name="times">So many of this chest.</param>
    public static Component List(IEnumerable<RewardItem> items, int times = 1) => Row(0, Each(items, item => Make(item with { Value = item.Value * times })));

    public static Component Make(RewardItem item) => Column(4,
            ChestSpriteContainer.GetItemForChestDetail(item.Type) is { } picture ? Icon(picture, PictureSize).Size(PictureSize, PictureSize) : Space(PictureSize, PictureSize),
            item.IsInfiniteForMinutes ? Row(4, Icon("badge-infinite", SignSize), Words($"{item.Value}")) : Words(Kit.Times(item.Value)))
        .Wide(Width).Named($"{item.Type}");

    static Label Words(string words) => Text(PersianUtil.ToLocalizeNumbers(words)).Sized(WordsSize).OneLine();
}
