using Wemble.Board;
using Wemble.Inventory;

namespace Wemble.Tests.Foundation;

public class SpriteContainerTests
{
    [Fact]
    public void EveryTargetAndRewardHasItsPicture()
    {
        using var run = new Run(new() { Strict = true });  // a missing picture throws
        var sprites = run.Get<SpriteContainer>();
        foreach (var type in Enum.GetValues<ItemType>())
            foreach (var colour in Enum.GetValues<MatchType>()) sprites.GetSpriteByType(type, colour);
        foreach (var type in Enum.GetValues<RewardType>())
            Assert.Equal(new RewardItem(type, 1).GoesToStock, sprites.GetRewardIcon(type) != null);
    }
}
