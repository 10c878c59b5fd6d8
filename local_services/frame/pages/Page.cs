namespace Wemble.LocalServices;

/// <summary>
/// Makes the pages that the server shows in a browser, in the look of the game. They load nothing from other servers, and other sites can't
/// show them inside their own pages.
/// </summary>
sealed class Page(World world, string language = "fa")
{
    const string Style = """
        body { margin: 0; min-height: 100vh; display: grid; place-items: center; background: linear-gradient(#8fdde0, #b9e28c); color: #5a2e3e;
               font: 20px/1.7 Vazirmatn, Tahoma, sans-serif; text-align: center }
        main { margin: 56px 16px; padding: 0 40px 32px; width: min(460px, 76vw); background: #fff6e2; border: 10px solid #2fb5b0; border-radius: 40px;
               box-shadow: 0 10px 0 #1c7f86, 0 24px 40px #0004 }
        h1 { margin: -38px auto 20px; padding: 6px 36px; width: fit-content; background: #e8506a; color: #fff; border-radius: 22px; font-size: 30px;
             box-shadow: 0 6px 0 #a82c4c }
        span[lang] { display: block }
        .inset { padding: 14px; background: #f5e1c1; border-radius: 20px }
        small { color: #8a5a4e }
        form { display: inline-block; margin: 12px 6px 0 }
        button, a.button { display: inline-block; padding: 10px 38px; border: 0; border-radius: 26px; background: #62c23c; color: #fff; font: inherit;
                           font-weight: bold; text-decoration: none; box-shadow: 0 6px 0 #35862a; cursor: pointer }
        button.quiet { background: #e8506a; box-shadow: 0 6px 0 #a82c4c }
        """;

    /// <summary>A page in the language that the request names as "lang".</summary>
    public Page(World world, Request request) : this(world, request.Query("lang") ?? request.Field("lang") ?? "fa") { }

    public string Language { get; } = language == "en" ? "en" : "fa";

    public string Term(string term) => world.Content.Term(term, Language);

    /// <summary>A text in both languages, each in its own line. For pages that don't know the reader's language.</summary>
    public static Html Bilingual(string persian, string english) =>
        Html.Of($"""<span lang="fa" dir="rtl">{persian}</span><span lang="en" dir="ltr">{english}</span>""");
    public Html Bilingual(string term) => Bilingual(world.Content.Term(term, "fa"), world.Content.Term(term, "en"));

    /// <summary>Shows a page in both languages, and asks the browser not to offer a translation.</summary>
    /// <param name="titleTerm">The key of the title in content/texts.</param>
    public Reply ShowBilingual(string titleTerm, Html body, int status = 200)
    {
        string title = $"{world.Content.Term(titleTerm, "fa")} · {world.Content.Term(titleTerm, "en")}";
        return Show(title, Bilingual(titleTerm), body, status, Html.Of($"""<meta name="google" content="notranslate">"""));
    }

    public Reply Show(string title, Html body, int status = 200) => Show(title, Html.Of($"{title}"), body, status, Html.Of($""));

    Reply Show(string title, Html heading, Html body, int status, Html metaTags)
    {
        string direction = Language == "fa" ? "rtl" : "ltr";

        // The beginning of the page up to the title. The rest of the head is the same for all pages, and is added below.
        var start = Html.Of($"""<html lang="{Language}" dir="{direction}"><meta charset="utf-8"><title>{title}</title>{metaTags}""");
        var main = Html.Of($"<main><h1>{heading}</h1>{body}</main>");

        // Not with Html.Of, which would escape the style.
        string page = $"""<!doctype html>{start}<meta name="viewport" content="width=device-width"><style>{Style}</style>{main}</html>""";
        return Reply.OfText(page, "text/html", status) with
        {
            Headers =
            [
                ("Content-Security-Policy", "default-src 'none'; style-src 'unsafe-inline'; img-src 'self' data:; frame-ancestors 'none'"),
                ("Cache-Control", "no-store"), ("Referrer-Policy", "no-referrer"),
            ],
        };
    }

    /// <summary>
    /// A button that sends these fields to another page of the server. That page reads them with <see cref="Request.Field"/>.
    /// </summary>
    public Html Button(Html label, string path, (string Name, string Value)[] fields, bool isQuiet = false)
    {
        var hidden = fields.Append((Name: Forms.FieldName, Value: world.Forms.NewSecretValue())).Append((Name: "lang", Value: Language))
            .Select(field => Html.Of($"""<input type="hidden" name="{field.Name}" value="{field.Value}">"""));
        return Html.Of($"""<form method="post" action="{path}">{hidden}<button class="{(isQuiet ? "quiet" : "")}">{label}</button></form>""");
    }
}
