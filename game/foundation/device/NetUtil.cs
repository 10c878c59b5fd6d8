namespace Wemble.Foundation;

/// <summary>Is a request worth trying? Whether it leads anywhere only the request can tell.</summary>
public static class NetUtil
{
    /// <summary>To the maker's server: the game's own needs no network.</summary>
    public static bool HasInternetConnection() => IsReachable(ServerAddresses.Root) || Run.Current.Get<Device>().IsOnline;
    public static bool HasIntenetFromUrl() => HasInternetConnection();
    public static bool IsReachable(Uri address) => Run.Current.Get<Web>().IsReachable(address);

    /// <summary>The beginning of a page, filled up with zeros; empty where there is none. Awaited, so that no frame stands still for it.</summary>
    public static async Task<string> GetHtmlFromUri(string url)
    {
        const int length = 80;
        try
        {
            using var request = new HttpRequestMessage(HttpMethod.Get, new Uri(url));
            var answer = await Run.Current.Get<Web>().Send(request, atMost: TimeSpan.FromSeconds(10));
            return answer.Status is >= 200 and < 299 ? answer.Text.PadRight(length, '\0')[..length] : "";
        }
        catch (Exception e) when (e is HttpRequestException or OperationCanceledException or UriFormatException or NotSupportedException) { return ""; }
    }
}
