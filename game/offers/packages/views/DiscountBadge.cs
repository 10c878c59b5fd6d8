using System.Numerics;
using static Wemble.Host.Parts;

namespace Wemble.Offers;

/// <summary>The glowing seal of a package. Its words turn and grow with it.</summary>
public sealed class DiscountBadge(double discount) : View
{
    const float Side = 340, SealSide = 208;

    Figure badge = null!;
    Component words = null!;
    SceneObject seal = null!;

    protected override Component Build()
    {
        badge = Figure("discount-badge", Side, "idle");
        words = DiscountSeal.Words(string.Format(LocalizationTerms.Fixed.Shop.Discount, discount), SealSide);
        return Layers(badge, words).Size(Side, Side);
    }

    protected override void Started() => seal = badge.Puppet.Follower("seal");
    protected override void LateFrame() => (words.Object.Angle, words.Object.Scale) = (seal.Angle, seal.Scale);

    public AnimationPlayback Stamp(Action landed)
    {
        Object.Scale = Vector3.One;
        return badge.Puppet.Play("stamp").OnEvent(_ => landed());
    }
}
