namespace Wemble.Foundation;

/// <summary>Tells whether a request to a server can succeed at all. It may still fail.</summary>
public static class NetUtil
{
    /// <summary>Whether the game's server can be reached. If it is built into the program, that needs no network.</summary>
    public static bool HasInternetConnection() => IsReachable(ServerAddresses.Root) || Run.Current.Get<Device>().IsOnline;
    public static bool HasIntenetFromUrl() => HasInternetConnection();
    public static bool IsReachable(Uri address) => Run.Current.Get<Web>().IsReachable(address);

    /// <summary>
    /// Returns the first 80 characters of a web page. A shorter page is filled up with zero characters. If the page can't be loaded, the
    /// text is empty.
    /// </summary>
    public static async Task<string> GetHtmlFromUri(string url)
    {
        const int bufferLength = 80;
        try
        {
            using var request = new HttpRequestMessage(HttpMethod.Get, new Uri(url));
            var answer = await Run.Current.Get<Web>().Send(request, timeout: TimeSpan.FromSeconds(10));
            bool isOk = answer.Status is >= 200 and <= 298;
            return isOk ? answer.Text.PadRight(bufferLength, '\0')[..bufferLength] : "";
        }
        catch (Exception e) when (e is HttpRequestException or OperationCanceledException or UriFormatException or NotSupportedException)
        {
            return "";
        }
    }
}
