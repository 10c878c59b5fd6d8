namespace Wemble.Foundation;

/// <summary>Tells whether a request to a server can succeed at all. It may still fail.</summary>
public static class NetUtil
{
    /// <summary>Whether the game's server can be reached. If it is built into the program, that needs no network.</summary>
    public static bool HasInternetConnection() => IsReachable(ServerAddresses.Root) || Run.Current.Get<Device>().IsOnline;
    public static bool HasIntenetFromUrl() => HasInternetConnection();
    public static bool IsReachable(Uri address) => Run.Current.Get<Web>().IsReachable(address);

    /// <summary>Returns the first 80 characters of a web page, or an empty text if the page can't be loaded.</summary>
    public static async Task<string> GetHtmlFromUri(string url)
    {
        const int length = 80;
        try
        {
            using var request = new HttpRequestMessage(HttpMethod.Get, new Uri(url));
            var answer = await Run.Current.Get<Web>().Send(request, timeout: TimeSpan.FromSeconds(10));
            bool isSuccess = answer.Status is >= 200 and <= 298;  // HTTP itself only uses 200 to 226
            if (!isSuccess) return "";
            string text = answer.Text.PadRight(length, '\0');  // the page may be shorter
            return text[..length];
        }
        catch (Exception e) when (e is HttpRequestException or OperationCanceledException or UriFormatException or NotSupportedException)
        {
            return "";
        }
    }
}
