using System.Collections.Immutable;
using Wemble.Shop;

namespace Wemble.Offers;

public sealed class RegularPackagePopup : SOPopUp
{
    public const string Path = "popups/regular-package";

    static readonly ImmutableArray<RewardType> boosters = [RewardType.Rocket, RewardType.Bomb, RewardType.Pinwheel];

    static readonly ImmutableArray<(string Name, ImmutableArray<RewardType> Shows)> pictures =
    [
        ("shop-bundle-4", [.. boosters, RewardType.InfiniteHeart, RewardType.Trowel, RewardType.WaterPipe]),
        ("offer-chest", [.. boosters, RewardType.Trowel, RewardType.WaterPipe]),
        ("shop-bundle-2", [.. boosters, RewardType.InfiniteHeart]),
        ("offer-basket", boosters),
        ("offer-purse", []),
    ];

    /// <summary>It is there at once, without an entrance.</summary>
    protected override void OnCreated() { }

    protected override Component Build() => Stand("ribbon-turquoise", "offer-niche-regular", PictureOf(Model),
        Person("mrs-teaglass", 700).At(0, 1, 30, -50), Blinking("offer-lights", .6));

    /// <summary>The first that shows nothing which the package doesn't hold. Only coins look out of the purse.</summary>
    static string PictureOf(SOModel model) => pictures.First(picture => picture.Shows.All(kind => model.GoodsExceptCoins().Any(thing => thing.Type == kind))).Name;
}
