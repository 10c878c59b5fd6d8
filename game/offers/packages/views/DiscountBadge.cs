using System.Numerics;
using static Wemble.Host.Parts;

namespace Wemble.Offers;

/// <summary>The animated discount seal on a package's dialog. Its text follows the seal when that turns and grows.</summary>
public sealed class DiscountBadge(double discount) : View
{
    const float Side = 340, SealSide = 208;

    Figure badge = null!;
    Component words = null!;

    /// <summary>The part of the animation that the text follows.</summary>
    SceneObject seal = null!;

    protected override Component Build()
    {
        badge = Figure("discount-badge", Side, "idle");
        words = DiscountSeal.MakeText(string.Format(LocalizationTerms.Fixed.Shop.Discount, discount), SealSide);
        return Layers(badge, words).Size(Side, Side);
    }

    protected override void Started() => seal = badge.Puppet.Follower("seal");

    protected override void LateFrame()
    {
        words.Object.Angle = seal.Angle;
        words.Object.Scale = seal.Scale;
    }

    /// <summary>Plays the animation in which the seal is stamped onto the dialog.</summary>
    /// <param name="landed">Called when the seal touches the dialog.</param>
    public AnimationPlayback Stamp(Action landed)
    {
        Object.Scale = Vector3.One;
        return badge.Puppet.Play("stamp").OnEvent(_ => landed());
    }
}
