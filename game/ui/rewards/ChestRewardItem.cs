using Wemble.Inventory;
using static Wemble.Host.Parts;

namespace Wemble.Ui;

/// <summary>A small picture of a reward in a chest with its amount as "x3", or with the infinity sign and its minutes.</summary>
public static class ChestRewardItem
{
    public const float Width = 120;
    const float PictureSize = 84, WordsSize = 34, SignSize = 40;

    /// <summary>All rewards of a chest side by side.</summary>
    /// <param name="chestCount">The number of chests. All amounts are multiplied by it.</param>
    public static Component List(IEnumerable<RewardItem> items, int chestCount = 1) =>
        Row(0, Each(items, item => Make(item with { Value = item.Value * chestCount })));

    public static Component Make(RewardItem item)
    {
        var picture = ChestSpriteContainer.GetItemForChestDetail(item.Type);
        return Column(4,
                picture != null ? Icon(picture, PictureSize).Size(PictureSize, PictureSize) : Space(PictureSize, PictureSize),
                item.IsInfiniteForMinutes
                    ? Row(4, Icon("badge-infinite", SignSize), Words($"{item.Value}"))
                    : Words(Kit.Times(item.Value)))
            .Wide(Width).Named($"{item.Type}");
    }

    static Label Words(string words) => Text(PersianUtil.ToLocalizeNumbers(words)).Sized(WordsSize).OneLine();
}
