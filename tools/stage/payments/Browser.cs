using System.Net;
using System.Text;
using System.Text.RegularExpressions;
using Wemble.LocalServices;

namespace Wemble.Stage;

/// <summary>Opens the payment page of a simulated server, and presses its buttons as a player would.</summary>
static partial class Browser
{
    [GeneratedRegex("<form .*?</form>")] private static partial Regex Form();
    [GeneratedRegex("name=\"(\\w+)\" value=\"([^\"]*)\"")] private static partial Regex Field();

    public static Reply Open(World world, string address) => Send(world, "GET", new(address), "");

    /// <summary>Opens the page and presses one of its buttons, if it has any.</summary>
    /// <param name="pays">True: the button that pays. False: the one that cancels.</param>
    /// <param name="reloads">Whether the player then reloads the next page. The browser sends the same form again.</param>
    public static Reply Answer(World world, string address, bool pays, bool reloads = false)
    {
        var page = Open(world, address);
        if (Form().Matches(Encoding.UTF8.GetString(page.Body)) is not [var pay, var cancel]) return page;
        var fields = Field().Matches((pays ? pay : cancel).Value)
            .Select(field => $"{field.Groups[1]}={Uri.EscapeDataString(WebUtility.HtmlDecode(field.Groups[2].Value))}");
        Reply SendForm() => Send(world, "POST", new(new Uri(address).GetLeftPart(UriPartial.Path)), string.Join('&', fields));
        var answer = SendForm();
        return reloads ? SendForm() : answer;
    }

    static Reply Send(World world, string method, Uri address, string body)
    {
        var noHeaders = new Dictionary<string, string>();
        byte[] content = Encoding.UTF8.GetBytes(body);
        return Pipeline.Answer(world, new(method, address.AbsolutePath, address.Query, noHeaders, content), pagesOnly: true);
    }
}
