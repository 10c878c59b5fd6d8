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
    /// <param name="sendsTwice">Whether the browser sends the same form a second time, as when the player reloads the page.</param>
    public static Reply Answer(World world, string address, bool pays, bool sendsTwice = false)
    {
        var page = Open(world, address);
        var forms = Form().Matches(Encoding.UTF8.GetString(page.Body));
        if (forms is not [var payForm, var cancelForm]) return page;
        var form = pays ? payForm : cancelForm;
        string body = string.Join('&', Field().Matches(form.Value).Select(EncodeField));
        var formAddress = new Uri(new Uri(address).GetLeftPart(UriPartial.Path));  // the form names the page's address without its query
        var answer = SendForm();
        return sendsTwice ? SendForm() : answer;

        Reply SendForm() => Send(world, "POST", formAddress, body);
    }

    static string EncodeField(Match field)
    {
        string name = field.Groups[1].Value;
        string value = WebUtility.HtmlDecode(field.Groups[2].Value);
        return $"{name}={Uri.EscapeDataString(value)}";
    }

    static Reply Send(World world, string method, Uri address, string body)
    {
        var noHeaders = new Dictionary<string, string>();
        byte[] content = Encoding.UTF8.GetBytes(body);
        return Pipeline.Answer(world, new(method, address.AbsolutePath, address.Query, noHeaders, content), pagesOnly: true);
    }
}
