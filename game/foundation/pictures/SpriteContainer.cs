using Wemble.Board;
using Wemble.Host;
using Wemble.Inventory;
using Wemble.Level;

namespace Wemble.Foundation;

/// <summary>Which picture stands for what: pieces of the board as targets, rewards, the three looks of a level.</summary>
public sealed class SpriteContainer(Run run)
{
    readonly Pictures pictures = run.Get<Pictures>();

    /// <summary>"panel" is "panel-hard" and "panel-super" in the other looks.</summary>
    public Picture GetSpriteByDifficulty(string name, DifficultyUi difficulty) => pictures.Of(difficulty switch
    {
        DifficultyUi.Super => $"{name}-super",
        DifficultyUi.Difficult => $"{name}-hard",
        _ => name,
    });

    /// <summary>A piece of the board as a target. Solid tiles ignore the colour; what has no picture of its own shows the specials.</summary>
    public Picture GetSpriteByType(ItemType type, MatchType colour = MatchType.None) => pictures.Of(NameOf(type, colour));

    static string NameOf(ItemType type, MatchType colour) => type switch
    {
        ItemType.ColoredBalloon => Coloured("balloon", colour) ?? "balloon-any",
        ItemType.ColoredCrate => Coloured("crate", colour) ?? "crate-any",
        ItemType.Candy => Coloured("candy", colour) is { } candy ? $"{candy}-1" : "candy-any",
        ItemType.Bomb => "bomb",
        ItemType.Rocket => "rocket",
        ItemType.DiscoBall => "pinwheel-neutral",
        ItemType.SolidColorYellow => "tile-yellow",
        ItemType.SolidColorRed => "tile-red",
        ItemType.SolidColorBlue => "tile-blue",
        ItemType.SolidColorGreen => "tile-green",
        ItemType.SolidColorPurple => "tile-purple",
        ItemType.SolidColorOrange => "tile-orange",
        ItemType.Watermelon => "watermelon",
        ItemType.WatermelonGiant => "watermelon-giant",
        ItemType.Balloon => "balloon-plain",
        ItemType.PineCone => "pine-cone",
        ItemType.Blossom => "blossom-2",
        ItemType.Crate => "crate-1",
        ItemType.PotCrate => "pot-crate-2",
        ItemType.Bubble => "bubble-cover",
        ItemType.Ladybug => "ladybug",
        ItemType.Buxus => "grass-tuft",
        ItemType.EggBasket => "light-string-5",
        ItemType.Egg => "egg",
        ItemType.Chain => "chain-cover",
        ItemType.Chicks => "chicks-yellow",
        ItemType.YarnItem => Coloured("yarn", colour) ?? "yarn-any",
        ItemType.Sunflower => "sunflower-4",
        ItemType.CatStatue => "cat-statue-3",
        ItemType.Gaz => "gas-bottle-closed",
        ItemType.Snail => "snail",
        ItemType.SpiderWeb => "spider-web",
        ItemType.RingBox => "ring",
        ItemType.IceCream => "ice-cream-full",
        ItemType.Lantern => "lantern-on",
        ItemType.SoftDrink => "soda",
        ItemType.WaterBucket => "water-bucket",
        ItemType.Frog => "frog",
        _ => "specials",
    };

    static string? Coloured(string name, MatchType colour) => colour is >= MatchType.Yellow and <= MatchType.Orange ? $"{name}-{colour.Word()}" : null;

    /// <summary>Null for kinds whose feature has a picture of its own.</summary>
    public Picture? GetRewardIcon(RewardType type) => type switch
    {
        RewardType.Coin => pictures.Of("coin"),
        RewardType.Star => pictures.Of("star"),
        RewardType.Trowel => pictures.Of("tool-trowel"),
        RewardType.Rake => pictures.Of("tool-rake"),
        RewardType.WaterPipe => pictures.Of("tool-pipe"),
        RewardType.Rocket => pictures.Of("rocket"),
        RewardType.Bomb => pictures.Of("bomb"),
        RewardType.Pinwheel => pictures.Of("pinwheel-neutral"),
        RewardType.InfiniteHeart => pictures.Of("heart-infinite"),
        RewardType.InfiniteRocket => pictures.Of("rocket-infinite"),
        RewardType.InfiniteBomb => pictures.Of("bomb-infinite"),
        RewardType.InfinitePinwheel => pictures.Of("pinwheel-infinite"),
        _ => null,
    };
}
