using System.Globalization;
using System.Net;

namespace Wemble.LocalServices;

/// <summary>
/// A piece of a page. The values in the braces of <c>Html.Of($"…")</c> are escaped, unless they are such pieces themselves.
/// </summary>
sealed class Html
{
    readonly string text;

    Html(string text) => this.text = text;

    public static Html Of(FormattableString html) =>
        new(string.Format(CultureInfo.InvariantCulture, html.Format, [.. html.GetArguments().Select(Escaped)]));

    static string Escaped(object? value) => value switch
    {
        Html piece => piece.text,
        IEnumerable<Html> pieces => string.Concat(pieces),
        _ => WebUtility.HtmlEncode(Convert.ToString(value, CultureInfo.InvariantCulture)) ?? "",
    };

    public override string ToString() => text;
}
