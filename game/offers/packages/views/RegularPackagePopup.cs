using System.Collections.Immutable;
using Wemble.Shop;

namespace Wemble.Offers;

/// <summary>The dialog of a regular offer.</summary>
public sealed class RegularPackagePopup : SOPopUp
{
    public const string Path = "popups/regular-package";

    static readonly ImmutableArray<RewardType> boosters = [RewardType.Rocket, RewardType.Bomb, RewardType.Pinwheel];

    /// <summary>The pictures for the packages, and which rewards can be seen in each. The fullest picture comes first.</summary>
    static readonly ImmutableArray<(string Name, ImmutableArray<RewardType> VisibleRewards)> pictures =
    [
        ("shop-bundle-4", [.. boosters, RewardType.InfiniteHeart, RewardType.Trowel, RewardType.WaterPipe]),
        ("offer-chest", [.. boosters, RewardType.Trowel, RewardType.WaterPipe]),
        ("shop-bundle-2", [.. boosters, RewardType.InfiniteHeart]),
        ("offer-basket", boosters),
        ("offer-purse", []),
    ];

    /// <summary>Does nothing, so that the dialog opens without the usual animation.</summary>
    protected override void OnCreated() { }

    protected override Component Build() => MakeContent("ribbon-turquoise", "offer-niche-regular", PictureOf(Model),
        Person("mrs-teaglass", 700).At(0, 1, 30, -50), Blinking("offer-lights", .6));

    /// <summary>Finds the first picture that shows only rewards of this package. The last picture shows only coins.</summary>
    static string PictureOf(SOModel model)
    {
        return pictures.First(picture => picture.VisibleRewards.All(IsInPackage)).Name;

        bool IsInPackage(RewardType type) => model.GoodsExceptCoins().Any(reward => reward.Type == type);
    }
}
