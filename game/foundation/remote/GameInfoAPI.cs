namespace Wemble.Foundation;

/// <summary>The request that the game sends to its server at the start.</summary>
public static class GameInfoAPI
{
    const string Path = "info", Environment = "prod";

    static readonly TimeSpan timeout = TimeSpan.FromSeconds(20);

    /// <summary>The JSON of the request. The server expects the members in this order.</summary>
    sealed record Info(
        string packageName, string clientVersion, string env, string deviceId, string globalUniqueId, string market, string cohort);

    /// <summary>Asks the server for the player's cohort and the configuration of the game.</summary>
    /// <param name="id">The player's id at the server.</param>
    /// <returns>The unchanged text of the server's answer.</returns>
    public static async Task<string> AppInfoRequest(string id)
    {
        var build = BuildInfo.GetDefault();
        string cohort = ABTestRepository.GetCohort() ?? "";

        // The server expects the player's id under two names.
        var info = new Info(
            build.packagename, $"{build.versionCode}", Environment, deviceId: id, globalUniqueId: id, build.GetMarketType(), cohort);
        var server = ServerAddresses.Of(ServerAddresses.Current.StartUpInformation);
        return await Run.Current.Get<Web>().PostJson(new(server, Path), StoredJson.Write(info), timeout);
    }
}
