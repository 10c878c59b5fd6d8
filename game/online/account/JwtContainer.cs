using Wemble.Ui;

namespace Wemble.Online;

/// <summary>Connects to the maker's server as a run begins.</summary>
public sealed class JwtContainer : Component
{
    public JwtConfigRepository JwtConfigRepository => field ??= LocalizationUtil.LoadConfigsBasedOnGameID<JwtConfigRepository>("JWT/")[0].TryToGetConfigFromAbTestRepo();
    public bool IsJwtActive => JwtConfigRepository._jwtServerConfig.isJwtActive;

    public WembleServerCommunicationInitialization WembleServerCommunicationInitialization => field ??=
        new(this, Run.Get<Assets>().Load<ServerBaseURLCreator>("data/JWT/ServerBaseURLCreator")!.BuildServerBaseURL(JwtConfigRepository), JwtConfigRepository._jwtServerConfig);

    /// <summary>The server has let the game in.</summary>
    public event Action Connected = () => { };

    protected override void Started() => Run.Get<FirstPicture>().RunAfter(() => Run.Get<Consent>().WhenGiven(Connect));

    void Connect()
    {
        if (IsJwtActive) WembleServerCommunicationInitialization.Setup();
    }

    internal void Publish(WembleJwtRequestHandler handler)
    {
        Shared<Main>.TryPut(new WembleServerCommunication(handler));
        Shared<Main>.TryPut(new JwtCommunicationManager(MainContainer.WembleServerCommunication!.ServerRequestHandler));
    }

    internal void TellConnected() => Connected();
}

public sealed record WembleServerCommunication(WembleJwtRequestHandler ServerRequestHandler);
