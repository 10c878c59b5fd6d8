using Wemble.Host;

namespace Wemble.Foundation;

/// <summary>Is a request worth trying? Whether it leads anywhere only the request can tell.</summary>
public static class NetUtil
{
    /// <summary>To the maker's server: the game's own needs no network.</summary>
    public static bool HasInternetConnection() => IsReachable(ServerAddresses.Root) || Run.Current.Get<Device>().IsOnline;
    public static bool HasIntenetFromUrl() => HasInternetConnection();
    public static bool IsReachable(Uri address) => Run.Current.Get<Web>().IsReachable(address);
}
