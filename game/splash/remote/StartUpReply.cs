using System.Text.Json.Nodes;
using Wemble.AdsAnalytics;
using Wemble.Online;
using Wemble.Shop;

namespace Wemble.Splash;

/// <summary>
/// Stores what the server sends when the game starts: "config", with updates, news and the shop's settings, and "cohortConfig", with the
/// configuration for the player's cohort. If the server can't be reached at a later start, the stored values count.
/// </summary>
static class StartUpReply
{
    const string ApiKeys = "api_keys", TestFolder = "data/AbTest/";

    internal sealed record UpdateInfo(int current_version_code, int min_version_code, bool is_force, string? text);

    internal sealed class MarketInfo
    {
        public bool shop_active = true, verfication_active = true;
    }

    /// <summary>Reads the server's answer and stores what it contains.</summary>
    /// <exception cref="Exception">The answer or one of its sections can't be read. The sections before it are stored.</exception>
    public static void TakeOver(string text)
    {
        var data = ReadData(text);
        if (data == null) return;  // the server has answered with an error
        CohortHelper.SaveCohort(data);  // the name of the player's cohort

        // Developers can replace the server's configurations by test files.
        if (data["config"] is { } config) SaveConfig(ReadTestFile("marketConfigJson") ?? config.AsObject());
        SaveCohortConfig(data);
        if (ReadTestFile("cohortConfigJson") is { } testCohort) CohortHelper.LoadCohortDataFromJson(testCohort);
    }

    /// <summary>Reads the server's answer and stores only the name and the configuration of the player's cohort.</summary>
    /// <exception cref="Exception">The answer or one of its sections can't be read. The sections before it are stored.</exception>
    public static void TakeOverCohort(string text)
    {
        var data = ReadData(text);
        if (data == null) return;  // the server has answered with an error
        CohortHelper.SaveCohort(data);
        SaveCohortConfig(data);
    }

    /// <summary>Reads the data in the server's answer, and writes the answer to the log.</summary>
    /// <returns>Null if the server has answered with an error.</returns>
    static JsonObject? ReadData(string text)
    {
        var reply = JsonNode.Parse(text)!.AsObject();
        string textForLog = WithoutApiKeys(reply);
        Run.Current.Note($"Ostrel response: {textForLog}");
        bool isOk = reply["msg"]!.GetValue<string>().Equals("ok", StringComparison.OrdinalIgnoreCase);
        if (isOk) return reply["data"]!.AsObject();
        GameAnalytics.NewErrorEvent(ErrorSeverity.Info, $"Ostrel Response With Error: {textForLog}");
        return null;
    }

    /// <summary>
    /// Reports that the request failed. The report counts as information, not as an error, because many players start the game without a
    /// network.
    /// </summary>
    public static void ReportFailure(Exception e)
    {
        Run.Current.Note($"err m: {e.Message}");
        GameAnalytics.NewErrorEvent(ErrorSeverity.Info, $"Ostrel Info:{e.Message} St: {e.StackTrace}");
    }

    /// <summary>The reply as text, without the secret keys of stores and advert networks. They must not get into the log.</summary>
    static string WithoutApiKeys(JsonObject reply)
    {
        bool hasKeys = reply["data"] is JsonObject data && data["config"] is JsonObject config && config.ContainsKey(ApiKeys);
        if (!hasKeys) return reply.ToJsonString();
        var copy = reply.DeepClone();
        copy["data"]!["config"]!.AsObject().Remove(ApiKeys);
        return copy.ToJsonString();
    }

    /// <summary>
    /// Saves the configuration that the server has sent for the player's cohort. If a developer has chosen another cohort, the
    /// configuration of that cohort replaces the server's.
    /// </summary>
    static void SaveCohortConfig(JsonObject data)
    {
        CohortHelper.LoadCohortDataFromServer(data);
        if (ABTestShopCohortManager.HasCustomCohortData) LoadCohortChosenByDeveloper();
    }

    static void LoadCohortChosenByDeveloper()
    {
        string json = CohortJsonConfig.GetDefault().FindCohortData(ABTestShopCohortManager.CurrentCohort ?? "").json;
        if (!string.IsNullOrWhiteSpace(json)) CohortHelper.LoadCohortDataFromJson(JsonNode.Parse(json)!.AsObject());
    }

    /// <summary>A developer can switch on files that replace the server's configuration.</summary>
    /// <returns>Null if they are switched off, or if there is no such file.</returns>
    static JsonObject? ReadTestFile(string name)
    {
        if (!ABTestRepository.IsLoadFromJson) return null;
        string? json = Run.Current.Get<Assets>().Load<string>(TestFolder + name);
        return json == null ? null : JsonNode.Parse(json)!.AsObject();
    }

    static void SaveConfig(JsonObject config)
    {
        if (config["update_info"] is { } update) SaveUpdate(Read<UpdateInfo>(update));
        if (config["meta_news"] is { } news) SaveNews(news);
        GameConfigRepository.RemoveShopActive();  // forgets the old setting. If the server sends no new one, the shop is open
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
        if (!isOld) return;
        ForceUpdatePref.InfoText = update.text ?? "";
        ForceUpdatePref.OutdatedVersion = version;  // later versions of the game don't show this popup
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
        ShopByTimezone.CloseShopIfNotAllowed();
    }

    static T Read<T>(JsonNode section) where T : class => StoredJson.Read<T>(section.ToJsonString())!;
}
