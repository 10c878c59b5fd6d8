using Wemble.Inventory;
using Wemble.Ui;
using static Wemble.Host.Parts;

namespace Wemble.Passes;

/// <summary>Parts that several dialogs of the mini pass show.</summary>
static class MiniPassParts
{
    const int MaxInARow = 8;

    /// <summary>Mrs. Teaglass, the host of Tea Week. She is mirrored in languages that are read from right to left.</summary>
    public static Figure Hostess(float height) => Figure("mrs-teaglass", height, "idle").MirroredForRtl();

    /// <summary>Shows rewards in rows. Null if the list is empty.</summary>
    public static Component? Gifts(List<RewardItem> gifts, Look look)
    {
        if (gifts.Count == 0) return null;
        return Column(8, Each(gifts.Chunk(MaxInARow), row => Row(0, Each(row, gift => InventoryReward.Make(gift, 84))))).Inset(look);
    }
}
