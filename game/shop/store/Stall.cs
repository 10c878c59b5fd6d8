using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Shop;

/// <summary>The decoration of the shop screen: wall, awning and sign, and the shopkeeper Nana Golab between her lamps.</summary>
sealed class Stall
{
    const int AwningPieces = 16;
    const float AwningWidth = 240, AwningHeight = 700, AwningBottom = 164;
    const double HappySeconds = 4;

    Figure? nana;
    Figure[] lamps = [];

    /// <summary>
    /// Makes the whole shop screen, with the given parts in front of the wall. The parts lie in an area of the usual screen size at the
    /// bottom of the window. If the window is higher, the awning fills the rest.
    /// </summary>
    public static Component Screen(Action close, params ReadOnlySpan<Component?> parts) => Layers(
        Icon("shop-wall").Cover(),
        Layers(parts).Size(Theme.ScreenWidth, Theme.ScreenHeight).At(.5f, 1),
        Row(-1, Each(Enumerable.Range(0, AwningPieces), _ => Space(AwningWidth, AwningHeight).On("shop-awning")))
            .At(.5f, 1, 0, AwningBottom - Theme.ScreenHeight),
        Layers(
            Icon("shop-sign", 520),
            WhiteText(LocalizationTerms.General.Popup.ShopBundlePopup.Title, 76, Look.Normal.Outline).Wide(330).Pad(0, 0, 0, 8))
            .Size(520, 164).At(.5f, 1, 0, AwningBottom + 4 - Theme.ScreenHeight),
        Counter("coin", () => MainContainer.MetaInventory.CurrentCoin).At(0, 0, 38, 18),
        // The usual red cross would be hard to see on the awning's stripes, so this one is pale.
        CloseButton(close, Look.Hard).At(1, 0, -74, 10)).Fill();

    /// <summary>Makes the shopkeeper behind her counter, with two lamps and a sleeping cat.</summary>
    public Component Keeper()
    {
        lamps = [Lamp(230), Lamp(230)];
        // The counter's picture shows scales on its left side, so the cat must lie on the right in both languages.
        bool isMirrored = Run.Current.Get<Reading>().RightToLeft;
        return Layers(
            Icon("shop-arch").At(.5f, 0, 0, 180),
            Nana(690).At(.5f, 0, 0, 255),
            Icon("shop-counter").At(.5f, 1),
            lamps[0].At(0, 0, -14, 130), lamps[1].At(1, 0, 14, 130),
            Figure("cat-walking", 130, "sleep").At(isMirrored ? 0 : 1, 1, isMirrored ? 6 : -6, -256)).Size(560, Theme.ScreenHeight);
    }

    public static Figure Lamp(float height) => Figure("shop-lamp", height, "idle");

    /// <summary>Makes the shopkeeper. She looks towards the goods.</summary>
    public Figure Nana(float height)
    {
        nana = Figure("nana-golab", height, "idle").MirroredForRtl();
        return nana;
    }

    /// <summary>Plays the animations for a sale.</summary>
    public void PlaySaleAnimations()
    {
        var keeper = nana;
        if (keeper == null || keeper.IsGone) return;
        keeper.Puppet.Play("happy");
        keeper.Object.Later(HappySeconds, () => keeper.Puppet.Play("idle"));
        foreach (var lamp in lamps) lamp.Puppet.Play("sold");
    }
}
