using Wemble.Online;

namespace Wemble.Foundation;

public static partial class MainContainer
{
    public static JwtContainer JwtContainer => Shared<Main>.Get<JwtContainer>()!;

    /// <summary>Null until the game has connected to the main server.</summary>
    public static WembleServerCommunication? WembleServerCommunication => Shared<Main>.Get<WembleServerCommunication>();

    /// <inheritdoc cref="WembleServerCommunication"/>
    public static JwtCommunicationManager? JwtCommunicationManager => Shared<Main>.Get<JwtCommunicationManager>();

    public static SaveSystemManager SaveSystemManager => Shared<Main>.Get<SaveSystemManager>()!;
    public static FirebaseAuthentication FirebaseAuthentication => Run.Current.Get<FirebaseAuthentication>();
    public static NakamaClientManager NakamaClientManager => Run.Current.Get<NakamaClientManager>();

    public static ServerApiKeysRepository ServerApiKeysRepository => Run.Current.Get<ServerApiKeysRepository>();
}
