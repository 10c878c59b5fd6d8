using Wemble.Host;

namespace Wemble.Foundation;

/// <summary>Is there any network? Whether it leads anywhere only a request can tell.</summary>
public static class NetUtil
{
    public static bool HasInternetConnection() => Run.Current.Get<Device>().IsOnline;
    public static bool HasIntenetFromUrl() => HasInternetConnection();
}
