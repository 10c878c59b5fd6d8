using Wemble.Ui;

namespace Wemble.Online;

/// <summary>Connects to the main server when the game starts. Connecting means signing in to the game's account there.</summary>
public sealed class JwtContainer : Component
{
    public JwtConfigRepository JwtConfigRepository =>
        field ??= LocalizationUtil.LoadConfigsBasedOnGameID<JwtConfigRepository>("JWT/")[0].TryToGetConfigFromAbTestRepo();

    public bool ConnectsToMainServer => JwtConfigRepository._jwtServerConfig.isJwtActive;

    public WembleServerCommunicationInitialization WembleServerCommunicationInitialization =>
        field ??= new(this, ServerAddress(), JwtConfigRepository._jwtServerConfig);

    /// <summary>Raised when the game has signed in at the server.</summary>
    public event Action Connected = () => { };

    string ServerAddress() =>
        Run.Get<Assets>().Load<ServerBaseURLCreator>("data/JWT/ServerBaseURLCreator")!.BuildServerBaseURL(JwtConfigRepository);

    protected override void Started() => Run.Get<FirstFrame>().RunAfter(() => Run.Get<Consent>().WhenGiven(Connect));

    void Connect()
    {
        if (ConnectsToMainServer) WembleServerCommunicationInitialization.Setup();
    }

    /// <summary>Makes the connection available to the other rooms, in <see cref="MainContainer"/>.</summary>
    internal void Publish(WembleJwtRequestHandler handler)
    {
        Shared<Main>.TryPut(new WembleServerCommunication(handler));
        Shared<Main>.TryPut(new JwtCommunicationManager(MainContainer.WembleServerCommunication!.ServerRequestHandler));
    }

    internal void RaiseConnected() => Connected();
}

public sealed record WembleServerCommunication(WembleJwtRequestHandler ServerRequestHandler);
