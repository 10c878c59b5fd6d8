namespace Wemble.LocalServices;

/// <summary>As plain as the test store's sheet, so that nobody takes it for a bank. The link names no language: it speaks both.</summary>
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
        <p class="inset">{Both(product.NameIn(world, "fa"), product.NameIn(world, "en"))}<br><small><bdi>{product.sku}</bdi> · <bdi>{description}</bdi></small></p>
        <p>{Both($"{Product.InPersianDigits(product.price)} {Term("General/Utils/Currency", "fa")}", FormattableString.Invariant($"{product.price:n0} {Term("General/Utils/Currency", "en")}"))}</p>
        {page.Button(InOneLine(Texts + "Pay"), WebPaymentFeature.PagePath, [("answer", "pay"), ("token", token), ("link", link)])}
        {page.Button(InOneLine("General/Utils/Cancel"), WebPaymentFeature.PagePath, [("answer", "cancel"), ("token", token), ("link", errorLink)], isQuiet: true)}
        """));

    public Reply Paid() => Show(Html.Of($"<p>{Both(Texts + "Paid")}</p>"));
    public Reply Closed(int status) => Show(Html.Of($"<p>{Both(Texts + "Closed")}</p>"), status);

    Reply Show(Html body, int status = 200) =>
        page.Show(InOneLine(Texts + "Title"), Html.Of($"""<style>{Style}</style><p class="yellow">{Both(Texts + "NoMoney")}</p>{body}"""), status);

    string Term(string term, string language) => world.Content.Term(term, language);
    string InOneLine(string term) => $"{Term(term, "fa")} · {Term(term, "en")}";
    Html Both(string term) => Both(Term(term, "fa"), Term(term, "en"));
    static Html Both(string persian, string english) => Html.Of($"""{persian}<br><bdi lang="en">{english}</bdi>""");
}
