using System.Text.Json.Nodes;
using Wemble.AdsAnalytics;
using Wemble.Online;
using Wemble.Shop;

namespace Wemble.Splash;

/// <summary>
/// Takes over what the server answers to a game that starts. All of it is kept, so that later starts go by it without a network.
/// </summary>
static class StartUpReply
{
    const string ApiKeys = "api_keys", TestFolder = "data/AbTest/";

    internal sealed record UpdateInfo(int current_version_code, int min_version_code, bool is_force, string? text);

    internal sealed class MarketInfo
    {
        public bool shop_active = true, verfication_active = true;
    }

    /// <param name="withConfig">False: only the player's group and what belongs to it.</param>
    /// <exception cref="Exception">The answer or one of its sections can't be read; the sections before it count.</exception>
    public static void TakeOver(string text, bool withConfig = true)
    {
        var reply = JsonNode.Parse(text)!.AsObject();
        string said = WithoutKeys(reply);
        Run.Current.Note($"Ostrel response: {said}");
        if (reply["msg"]!.GetValue<string>().Equals("ok", StringComparison.OrdinalIgnoreCase)) TakeOver(reply["data"]!.AsObject(), withConfig);
        else GameAnalytics.NewErrorEvent(ErrorSeverity.Info, $"Ostrel Response With Error: {said}");
    }

    /// <summary>Players start without a network every day: that is no error of the game.</summary>
    public static void ReportFailure(Exception e)
    {
        Run.Current.Note($"err m: {e.Message}");
        GameAnalytics.NewErrorEvent(ErrorSeverity.Info, $"Ostrel Info:{e.Message} St: {e.StackTrace}");
    }

    /// <summary>The keys of stores and of advertising are nobody's business.</summary>
    static string WithoutKeys(JsonObject reply)
    {
        if (reply["data"] is not JsonObject data || data["config"] is not JsonObject config || !config.ContainsKey(ApiKeys)) return reply.ToJsonString();
        var shown = reply.DeepClone();
        shown["data"]!["config"]!.AsObject().Remove(ApiKeys);
        return shown.ToJsonString();
    }

    static void TakeOver(JsonObject data, bool withConfig)
    {
        CohortHelper.SaveCohort(data);
        if (withConfig && data["config"] is { } config) SaveConfig(InTest("marketConfigJson") ?? config.AsObject());
        CohortHelper.LoadCohortDataFromServer(data);
        if (ABTestShopCohortManager.HasCustomCohortData) LoadCustomCohort();
        if (withConfig && InTest("cohortConfigJson") is { } tried) CohortHelper.LoadCohortDataFromJson(tried);
    }

    static void LoadCustomCohort()
    {
        string json = CohortJsonConfig.GetDefault().FindCohortData(ABTestShopCohortManager.CurrentCohort ?? "").json;
        if (!string.IsNullOrWhiteSpace(json)) CohortHelper.LoadCohortDataFromJson(JsonNode.Parse(json)!.AsObject());
    }

    /// <summary>A developer's own file in place of the server's section; null outside of such a test.</summary>
    static JsonObject? InTest(string file) =>
        ABTestRepository.IsLoadFromJson && Run.Current.Get<Assets>().Load<string>(TestFolder + file) is { } json ? JsonNode.Parse(json)!.AsObject() : null;

    static void SaveConfig(JsonObject config)
    {
        if (config["update_info"] is { } update) SaveUpdate(Read<UpdateInfo>(update));
        if (config["meta_news"] is { } news) SaveNews(news);
        GameConfigRepository.RemoveShopActive();
        if (config["market_info"] is { } market) SaveMarket(Read<MarketInfo>(market));
        if (config["iap_determiner"] is { } gateways) IAPDeterminerConfigPrefs.Config = gateways.ToJsonString();
        if (config[ApiKeys] is { } keys) MainContainer.ServerApiKeysRepository.Replace(Read<ServerApiKeysRepository.Keys>(keys));
    }

    static void SaveUpdate(UpdateInfo update)
    {
        int version = BuildInfo.GetDefault().versionCode;
        bool isOld = version < update.current_version_code;
        ForceUpdatePref.ShouldShowUpdatePopup = isOld;
        ForceUpdatePref.IsUpdateForce = isOld && update.is_force && version < update.min_version_code;
        if (isOld) (ForceUpdatePref.InfoText, ForceUpdatePref.ToldBuild) = (update.text ?? "", version);
    }

    static void SaveNews(JsonNode news)
    {
        MarketRepository.SetMetaNewsVersion(news["version"]!.GetValue<int>());
        MarketRepository.SaveMetaNewsData(news.ToJsonString());
    }

    static void SaveMarket(MarketInfo market)
    {
        GameConfigRepository.SaveIsShopActive(market.shop_active);
        GameConfigRepository.SaveIsShopVerify(market.verfication_active);
        StoreByTimezone.Apply();
    }

    static T Read<T>(JsonNode section) where T : class => StoredJson.Read<T>(section.ToJsonString())!;
}
