/*
 * Turns one call into reports for one or more services. The two ad methods share ReportAd, which
 * builds a single GameAnalytics event, and AdEvent also counts the ad in Firebase first.
 * SendEvents takes a MetrixEventData apart and makes a separate Metrix call for each piece that
 * isn't null.
 */
namespace Wemble.AdsAnalytics;

/// <summary>
/// Reports carry the member's name, not its number, so renaming a member changes what is sent.
/// </summary>
public enum AdAction { Clicked = 1, Show = 2, FailedShow = 3, RewardReceived = 4, Request = 5 }

public enum AdKind { RewardedVideo = 2, Interstitial = 4 }

/// <summary>Sends reports that go to several services or are made of several parts.</summary>
public static class AnalyticsWrapper
{
    public static void SendMarketName(int type) => GameAnalytics.Report("dimension 01", BuildInfo.GetMarketDimentionByType(type));

    public static void AdEvent(AdAction action, AdKind adType, string sdkName, string placement, long duration)
    {
        FirebaseAnalytics.AdReward();  // for every action, not only for rewards
        ReportAd(action, adType, sdkName, placement, ("duration", duration));
    }

    public static void AdError(AdAction action, AdKind adType, string sdkName, string placement, AdErrorType reason) =>
        ReportAd(action, adType, sdkName, placement, ("reason", $"{reason}"));

    /// <summary>
    /// The extra pair is used twice: its value ends the text, and the whole pair closes the list of
    /// values. A Show of a RewardedVideo from "x" at "shop" with duration 30 gives "Show
    /// RewardedVideo x shop 30".
    /// </summary>
    static void ReportAd(AdAction action, AdKind adType, string sdkName, string placement, (string Name, object? Value) extra) =>
        GameAnalytics.Report("Ad", $"{action} {adType} {sdkName} {placement} {extra.Value}",
            ("action", $"{action}"), ("ad_type", $"{adType}"), ("sdk_name", sdkName), ("placement", placement), extra);

    public static void SendSubscriptionClaimDailyReward() => GameAnalytics.Design("subscription_claim_daily_reward");

    /// <summary>Reports to Metrix everything that is set in <paramref name="request"/>.</summary>
    public static void SendEvents(MetrixEventData request)
    {
        // This goes by position, not by name: storeName receives SortName, the record's fifth
        // parameter. Keep the order here and in the record the same.
        var (price, token, sendOnce, levelNumber, storeName) = request;
        if (price != null) MetrixAnalytics.SendRevenueEvent(price.Value);
        if (token != null)
        {
            // SendEventOnce remembers the token in the stored values, so a repeated call skips the
            // event but still sends the other pieces.
            if (sendOnce) MetrixAnalytics.SendEventOnce(token);
            else MetrixAnalytics.SendEvent(token);
        }
        if (levelNumber != null) MetrixAnalytics.SendProgressLevelComplete(levelNumber.Value);
        if (storeName != null) MetrixAnalytics.SetStoreName(storeName);
    }
}
