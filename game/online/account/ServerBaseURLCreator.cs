namespace Wemble.Online;

/// <summary>
/// Builds the address of the main server from parts of its host name. The parts in this class come with the game. A server can only replace
/// the settings in <see cref="JwtConfigRepository"/>.
/// </summary>
sealed class ServerBaseURLCreator
{
    public string Production { get; init; } = "";
    public string Stage { get; init; } = "";
    public string Wemble { get; init; } = "";
    public string Drusk { get; init; } = "";

    public string BuildServerBaseURL(JwtConfigRepository config)
    {
        var server = config._jwtServerConfig;
        var choice = config.wembleServerCommunicationConfig;
        string environment = choice.serverEnvironment == ServerEnvironment.Stage ? Stage : Production;
        string domain = choice.serverDomain == ServerDomain.Drusk ? Drusk : Wemble;
        return ServerAddresses.Of($"{server.urlPrefix}{environment}{domain}{server.urlSuffix}v{server.versionNumber}/api/").AbsoluteUri;
    }
}
