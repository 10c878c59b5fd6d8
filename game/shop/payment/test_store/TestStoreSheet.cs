using SkiaSharp;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Shop;

/// <summary>
/// The payment sheet of the stand-in stores: asks the player whether to pay. It looks plain, so that nobody takes it for a part of the game
/// or for a real bank.
/// </summary>
public sealed class TestStoreSheet : BasePopup
{
    public const string Path = "popups/test-store";

    const float ContentWidth = 700;

    static readonly SKColor ink = new(0xFF24406E), softInk = new(0xFF5A74A0), yellow = new(0xFFFFE9A0), pale = new(0xFFE6EEFB);

    readonly TaskCompletionSource<bool> answer = new();
    Product product = Product.Of("");
    int toman;
    bool pays;

    /// <returns>Whether the player pays.</returns>
    internal Task<bool> Ask(string sku, int toman)
    {
        product = Product.Of(sku);
        this.toman = toman;
        return answer.Task;
    }

    /// <summary>Replaces the usual dark background: the waiting dialog behind this one has darkened the screen already.</summary>
    protected override void Created() => Object.AddBehind(new Shade { Colour = default });

    protected override Component Build() => Column(26,
            Plain(LocalizationTerms.Shop.TestStore.Title, 54),
            Layers(Plain(LocalizationTerms.Shop.TestStore.NoMoney, 36)).Size(ContentWidth, 72).On(yellow, 36),
            Row(24, Icon(product.Icon, 156), Column(4, Plain(product.Title, 42), Plain(product.sku, 28, softInk)).Grow())
                .Pad(28, 10).Size(ContentWidth, 180).On(pale, 24),
            Line(LocalizationTerms.Shop.TestStore.Price, $"{Digits(toman)} {LocalizationTerms.General.Utils.Currency}"),
            Space(ContentWidth, 3).On(pale),
            Line(LocalizationTerms.Shop.TestStore.YouPay, LocalizationTerms.Shop.TestStore.Nothing),
            Row(24,
                Button(Text(LocalizationTerms.Shop.TestStore.Pay).OneLine(), Pay, ButtonLook.Secondary).Size(440, 108).Named("pay"),
                Button(Text(LocalizationTerms.General.Utils.Cancel).OneLine(), CloseSelf, ButtonLook.Slot).Size(236, 108).Named("cancel"))
                .Pad(0, 10, 0, 0))
        .Pad(56, 130, 56, 56).On("test-store-sheet").Holding(Icon("test-store").At(.5f, 0, 0, -70));

    static Label Plain(string words, float size, SKColor? colour = null) => Speech(words).Sized(size).Coloured(colour ?? ink).OneLine();

    static Component Line(string what, string value) =>
        Row(0, Plain(what, 34, softInk), Space().Grow(), Plain(value, 38)).Pad(16, 0).Size(ContentWidth, 44);

    void Pay()
    {
        pays = true;
        CloseSelf();
    }

    /// <summary>
    /// Answers however the sheet was closed, even if its whole scene is being destroyed. The answer waits until that is done, because the
    /// code that gets it may open other dialogs.
    /// </summary>
    protected override void Destroyed() => Run.Post(() => answer.TrySetResult(pays));
}
