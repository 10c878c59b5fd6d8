namespace Wemble.AdsAnalytics;

public enum AdAction { Clicked = 1, Show = 2, FailedShow = 3, RewardReceived = 4, Request = 5 }

public enum AdKind { RewardedVideo = 2, Interstitial = 4 }

/// <summary>Reports that go to more than one service, or that are put together first.</summary>
public static class AnalyticsWrapper
{
    public static void SendMarketName(int type) => GameAnalytics.Report("dimension 01", BuildInfo.GetMarketDimentionByType(type));

    public static void AdEvent(AdAction action, AdKind adType, string sdkName, string placement, long duration)
    {
        FirebaseAnalytics.AdReward();
        Ad(action, adType, sdkName, placement, ("duration", duration));
    }

    public static void AdError(AdAction action, AdKind adType, string sdkName, string placement, AdErrorType reason) =>
        Ad(action, adType, sdkName, placement, ("reason", $"{reason}"));

    static void Ad(AdAction action, AdKind adType, string sdkName, string placement, (string Name, object? Value) last) =>
        GameAnalytics.Report("Ad", $"{action} {adType} {sdkName} {placement} {last.Value}",
            ("action", $"{action}"), ("ad_type", $"{adType}"), ("sdk_name", sdkName), ("placement", placement), last);

    public static void SendSubscriptionClaimDailyReward() => GameAnalytics.Design("subscription_claim_daily_reward");

    public static void SendEvents(MetrixEventData request)
    {
        if (request.Price is { } price) MetrixAnalytics.SendRevenueEvent(price);
        if (request is { Token: { } once, SendOnce: true }) MetrixAnalytics.SendEventOnce(once);
        else if (request.Token is { } slug) MetrixAnalytics.SendEvent(slug);
        if (request.LevelNumber is { } level) MetrixAnalytics.SendProgressLevelComplete(level);
        if (request.SortName is { } store) MetrixAnalytics.SetStoreName(store);
    }
}
