namespace Wemble.Online;

/// <summary>The words of the API's host name: settings of the build, which the server can't replace.</summary>
sealed class ServerBaseURLCreator
{
    public string Production { get; init; } = "";
    public string Stage { get; init; } = "";
    public string Wemble { get; init; } = "";
    public string Drusk { get; init; } = "";

    public string BuildServerBaseURL(JwtConfigRepository config)
    {
        var (server, choice) = (config._jwtServerConfig, config.wembleServerCommunicationConfig);
        string environment = choice.serverEnvironment == ServerEnvironment.Stage ? Stage : Production, domain = choice.serverDomain == ServerDomain.Drusk ? Drusk : Wemble;
        return ServerAddresses.Of($"{server.urlPrefix}{environment}{domain}{server.urlSuffix}v{server.versionNumber}/api/").AbsoluteUri;
    }
}
