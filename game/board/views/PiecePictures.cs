namespace Wemble.Board;

public static class PiecePictures
{
    /// <summary>A piece of the board as a target. Solid tiles ignore the colour; what has no picture of its own shows the specials.</summary>
    public static Picture GetSpriteByType(this SpriteContainer sprites, ItemType type, MatchType colour = MatchType.None) =>
        sprites.Pictures.Of(NameOf(type, colour));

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
}
