namespace Wemble.LocalServices;

/// <summary>
/// The page for payments in the browser. It looks as plain as the dialog of the stand-in stores, so that nobody takes it for a bank. It is
/// in both languages, because the link to it doesn't name one.
/// </summary>
sealed class PaymentPage(World world)
{
    const string Texts = "Shop/TestStore/";

    const string Style = """
        body { background: #dfe7f3; color: #24406e }
        main { background: #fbfcff; border: 0; border-radius: 24px; box-shadow: 0 12px 32px #24406e33 }
        h1 { margin: 24px auto 12px; background: none; color: inherit; box-shadow: none; padding: 0; font-size: 26px }
        small { color: #5a74a0 }
        .inset { background: #e6eefb }
        .yellow { padding: 8px; background: #ffe9a0; border-radius: 24px }
        button { background: #2f9be8; box-shadow: 0 6px 0 #1c68b0 }
        button.quiet { background: #e6eefb; color: inherit; box-shadow: 0 6px 0 #b9c8e2 }
        """;

    readonly Page page = new(world);

    public Reply Offer(Product product, string description, string token, string link, string errorLink) => Show(Html.Of($"""
        <p class="inset">{Page.Bilingual(product.NameIn(world, "fa"), product.NameIn(world, "en"))}<small><bdi>{product.sku}</bdi> · <bdi>{description}</bdi></small></p>
        <p>{Page.Bilingual($"{Product.InPersianDigits(product.price)} {Currency("fa")}", FormattableString.Invariant($"{product.price:n0} {Currency("en")}"))}</p>
        {page.Button(page.Bilingual(Texts + "Pay"), WebPaymentFeature.PagePath, [("answer", "pay"), ("token", token), ("link", link)])}
        {page.Button(page.Bilingual("General/Utils/Cancel"), WebPaymentFeature.PagePath, [("answer", "cancel"), ("token", token), ("link", errorLink)], isQuiet: true)}
        """));

    /// <param name="isReload">Whether the player has opened or reloaded the page after paying.</param>
    public Reply Paid(bool isReload) => Show(Html.Of($"<p>{page.Bilingual(Texts + (isReload ? "PaidBefore" : "Paid"))}</p>"));
    public Reply Closed(int status) => Show(Html.Of($"<p>{page.Bilingual(Texts + "Closed")}</p>"), status);

    Reply Show(Html body, int status = 200) =>
        page.ShowBilingual(
            Texts + "Title", Html.Of($"""<style>{Style}</style><p class="yellow">{page.Bilingual(Texts + "NoMoney")}</p>{body}"""), status);

    string Currency(string language) => world.Content.Term("General/Utils/Currency", language);
}
