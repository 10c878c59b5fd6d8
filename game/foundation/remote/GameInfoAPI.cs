namespace Wemble.Foundation;

/// <summary>The server's information for a game that starts: which group the player is in, and how the game is configured.</summary>
public static class GameInfoAPI
{
    const string Path = "info", Environment = "prod";

    static readonly TimeSpan longestWait = TimeSpan.FromSeconds(20);

    /// <summary>The server reads the members in this order.</summary>
    sealed record Info(string packageName, string clientVersion, string env, string deviceId, string globalUniqueId, string market, string cohort);

    /// <param name="id">By which the server knows the player.</param>
    /// <returns>The answer, as it came.</returns>
    public static async Task<string> AppInfoRequest(string id)
    {
        var build = BuildInfo.GetDefault();
        var info = new Info(build.packagename, $"{build.versionCode}", Environment, id, id, build.GetMarketType(), ABTestRepository.GetCohort() ?? "");
        var server = ServerAddresses.Of(ServerAddresses.Current.StartUpInformation);
        return await Run.Current.Get<Web>().PostJson(new(server, Path), StoredJson.Write(info), longestWait);
    }
}
