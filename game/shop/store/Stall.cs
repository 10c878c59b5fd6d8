using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Shop;

/// <summary>What stands around the goods: wall, awning and sign, and Nana Golab between her lamps.</summary>
sealed class Stall
{
    const int AwningPieces = 16;
    const float AwningWidth = 240, AwningHeight = 700, AwningFoot = 164;
    const double HappySeconds = 4;

    Figure? nana;
    Figure[] lamps = [];

    /// <summary>Covers the window. The parts are pinned in a screen of the usual size at its foot; in a higher window the awning reaches up.</summary>
    public static Component Around(Action close, params ReadOnlySpan<Component?> parts) => Layers(
        Icon("shop-wall").Cover(),
        Layers(parts).Size(Theme.ScreenWidth, Theme.ScreenHeight).At(.5f, 1),
        Row(-1, Each(Enumerable.Range(0, AwningPieces), _ => Space(AwningWidth, AwningHeight).On("shop-awning"))).At(.5f, 1, 0, AwningFoot - Theme.ScreenHeight),
        Layers(Icon("shop-sign", 520), WhiteText(LocalizationTerms.General.Popup.ShopBundlePopup.Title, 76, Look.Normal.Outline).Wide(330).Pad(0, 0, 0, 8)).Size(520, 164).At(.5f, 1, 0, AwningFoot + 4 - Theme.ScreenHeight),
        Counter("coin", () => MainContainer.MetaInventory.CurrentCoin).At(0, 0, 38, 18),
        // The pale cross: the red one is lost on the awning's stripes.
        CloseButton(close, Look.Hard).At(1, 0, -74, 10)).Fill();

    public Component Keeper()
    {
        lamps = [Lamp(230), Lamp(230)];
        // The counter is a picture with scales on its left: the cat sleeps on the right in both languages.
        bool isMirrored = Run.Current.Get<Reading>().RightToLeft;
        return Layers(
            Icon("shop-arch").At(.5f, 0, 0, 180),
            Nana(690).At(.5f, 0, 0, 255),
            Icon("shop-counter").At(.5f, 1),
            lamps[0].At(0, 0, -14, 130), lamps[1].At(1, 0, 14, 130),
            Figure("cat-walking", 130, "sleep").At(isMirrored ? 0 : 1, 1, isMirrored ? 6 : -6, -256)).Size(560, Theme.ScreenHeight);
    }

    public static Figure Lamp(float height) => Figure("shop-lamp", height, "idle");

    /// <summary>She turns to the goods.</summary>
    public Figure Nana(float height) => nana = Figure("nana-golab", height, "idle").MirroredForRtl();

    public void Rejoice()
    {
        if (nana is not { IsGone: false } keeper) return;
        keeper.Puppet.Play("happy");
        keeper.Object.Later(HappySeconds, () => keeper.Puppet.Play("idle"));
        foreach (var lamp in lamps) lamp.Puppet.Play("sold");
    }
}
