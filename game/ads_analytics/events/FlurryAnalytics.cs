/*
 * Accepts calls meant for Flurry and drops them: each body is empty, so nothing is reported,
 * stored or thrown here. The methods share no state and can be called in any order and with any
 * values, null included. Callers still evaluate the arguments they pass, so side effects in those
 * expressions do happen.
 */
namespace Wemble.AdsAnalytics;

/// <summary>The service Flurry is switched off, so none of these methods does anything.</summary>
public static class FlurryAnalytics
{
    public static void LogEvent(string name, IReadOnlyDictionary<string, string>? values = null) { }
    public static void LogPurchase(string sku, double price) { }
    public static void LogLiveOpsStarted(string name, string id, int step, bool isFinished) { }
    public static void LogLiveOpsFinished(string name, string id, int step, bool isFinished) { }
    public static void LogLuckyClaw(int step, string state, int? price = null) { }
    public static void SendLoseEvent() { }
    public static void LevelEvent(string name) { }
    public static void ShopClickedOnMore() { }
    public static void SpecialOfferPopUpOpened(string sku, string name) { }
    public static void ShopOpen() { }
    public static void ShopClose(double secondsSpent) { }
    public static void LogAdEvent(string placement) { }
    public static void LogSubscriptionClaimDaily() { }
    public static void LogAttemptEvent() { }
    public static void NewAttempt() { }
    public static void SourceEvent(string currency, int amount) { }
    public static void SinkEvent(string currency, int amount) { }
}
