using System.Collections.Immutable;

namespace Wemble.AdsAnalytics;

public enum AdErrorType { Undefined = 0, Unknown = 1, Offline = 2, NoFill = 3, InternalError = 4, InvalidRequest = 5, UnableToPrecache = 6 }

public static class AdErrors
{
    static readonly ImmutableArray<(AdErrorType Kind, string Words)> kinds =
    [
        (AdErrorType.Offline, "offline|internet|reach|404|network|connection"), (AdErrorType.UnableToPrecache, "cache"),
        (AdErrorType.InternalError, "internal|server"), (AdErrorType.InvalidRequest, "invalid request|invalidrequest|invalid_request"),
        (AdErrorType.NoFill, "nofill|no fill|no_fill"), (AdErrorType.Unknown, "unknown"),
    ];

    /// <summary>From the words of a network; the first kind that fits.</summary>
    public static AdErrorType GetErrorType(string text) =>
        kinds.FirstOrDefault(kind => kind.Words.Split('|').Any(word => text.Contains(word, StringComparison.OrdinalIgnoreCase))).Kind;
}
