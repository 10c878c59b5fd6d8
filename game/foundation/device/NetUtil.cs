namespace Wemble.Foundation;

/// <summary>Tells whether a request to a server can succeed at all. It may still fail.</summary>
public static class NetUtil
{
    /// <summary>Whether the computer is online, or the game's server needs no network, because it runs on this computer.</summary>
    public static bool HasInternetConnection() => IsReachable(ServerAddresses.Root) || Run.Current.Get<Device>().IsOnline;
    public static bool HasIntenetFromUrl() => HasInternetConnection();
    public static bool IsReachable(Uri address) => Run.Current.Get<Web>().IsReachable(address);

    /// <summary>
    /// Reads the beginning of a web page. A caller can check with it whether the internet really works: a public Wi-Fi may answer with its
    /// login page instead.
    /// </summary>
    /// <returns>Always 80 characters; after a shorter page, the rest are '\0'. An empty text if the page can't be loaded.</returns>
    public static async Task<string> GetHtmlFromUri(string url)
    {
        try
        {
            using var request = new HttpRequestMessage(HttpMethod.Get, new Uri(url));
            var answer = await Run.Current.Get<Web>().Send(request, timeout: TimeSpan.FromSeconds(10));
            if (!IsSuccess(answer.Status)) return "";
            char[] firstCharacters = new char[80];
            new StringReader(answer.Text).Read(firstCharacters);
            return new string(firstCharacters);
        }
        catch (Exception e) when (e is HttpRequestException or OperationCanceledException or UriFormatException or NotSupportedException)
        {
            return "";
        }
    }

    /// <summary>Whether a request has succeeded. HTTP uses 200 to 226 for this, so the exact upper limit doesn't matter.</summary>
    static bool IsSuccess(int status) => status is >= 200 and <= 298;
}
