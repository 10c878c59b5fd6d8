using Wemble.Inventory;
using Wemble.Ui;
using static Wemble.Host.Parts;

namespace Wemble.Passes;

/// <summary>What Tea Week's dialogs share.</summary>
static class MiniPassParts
{
    const int MostInARow = 8;

    /// <summary>Mrs. Teaglass. She looks the way of reading.</summary>
    public static Figure Hostess(float height) => Figure("mrs-teaglass", height, "idle").MirroredForRtl();

    /// <summary>Null where there are none.</summary>
    public static Component? Gifts(List<RewardItem> gifts, Look look) => gifts.Count == 0 ? null
        : Column(8, Each(gifts.Chunk(MostInARow), row => Row(0, Each(row, gift => InventoryReward.Make(gift, 84))))).Inset(look);
}
