using System.Collections.Immutable;

namespace Wemble.AdsAnalytics;

public enum AdErrorType { Undefined = 0, Unknown = 1, Offline = 2, NoFill = 3, InternalError = 4, InvalidRequest = 5, UnableToPrecache = 6 }

public static class AdErrors
{
    static readonly ImmutableArray<(AdErrorType Type, string[] Keywords)> keywordsByType =
    [
        (AdErrorType.Offline, ["offline", "internet", "reach", "404", "network", "connection"]),
        (AdErrorType.UnableToPrecache, ["cache"]),
        (AdErrorType.InternalError, ["internal", "server"]),
        (AdErrorType.InvalidRequest, ["invalid request", "invalidrequest", "invalid_request"]),
        (AdErrorType.NoFill, ["nofill", "no fill", "no_fill"]),
        (AdErrorType.Unknown, ["unknown"]),
    ];

    /// <summary>Finds the type of an error by keywords in the network's message. The first type that matches counts.</summary>
    /// <returns><see cref="AdErrorType.Undefined"/> if no keyword matches.</returns>
    public static AdErrorType GetErrorType(string text)
    {
        foreach (var (type, keywords) in keywordsByType)
        {
            if (keywords.Any(keyword => text.Contains(keyword, StringComparison.OrdinalIgnoreCase))) return type;
        }
        return AdErrorType.Undefined;
    }
}
