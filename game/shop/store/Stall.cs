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

    Figure? shopkeeper;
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
    public Component ShopkeeperAtCounter()
    {
        lamps = [Lamp(230), Lamp(230)];
        // The counter's picture shows scales on its left side, so the cat must lie on the right in both languages.
        int right = Run.Current.Get<Reading>().RightToLeft ? 0 : 1;  // x counts from where reading begins
        return Layers(
            Icon("shop-arch").At(.5f, 0, 0, 180),
            Shopkeeper(690).At(.5f, 0, 0, 255),
            Icon("shop-counter").At(.5f, 1),
            lamps[0].At(0, 0, -14, 130), lamps[1].At(1, 0, 14, 130),
            Figure("cat-walking", 130, "sleep").At(right, 1, right == 0 ? 6 : -6, -256)).Size(560, Theme.ScreenHeight);
    }

    public static Figure Lamp(float height) => Figure("shop-lamp", height, "idle");

    /// <summary>Makes the shopkeeper. She looks towards the goods.</summary>
    public Figure Shopkeeper(float height)
    {
        shopkeeper = Figure("nana-golab", height, "idle").MirroredForRtl();
        return shopkeeper;
    }

    /// <summary>Plays the animations for a sale.</summary>
    public void PlaySaleAnimations()
    {
        var figure = shopkeeper;
        if (figure == null || figure.IsGone) return;  // the page with all products doesn't show her
        figure.Puppet.Play("happy");
        figure.Object.Later(HappySeconds, () => figure.Puppet.Play("idle"));
        foreach (var lamp in lamps) lamp.Puppet.Play("sold");
    }
}
