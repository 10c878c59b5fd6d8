using Wemble.Host;

namespace Wemble.Foundation;

/// <summary>
/// Where the game's servers are: content/data/ServerAddresses.json. Where nothing stands there, the window puts in its own stand-ins.
/// </summary>
public sealed class ServerAddresses
{
    public string StartUpInformation = "", GiftCodes = "";

    /// <summary>Those of this run; whoever changes them changes them for all.</summary>
    public static ServerAddresses Current => Run.Current.Get<Assets>().Load<ServerAddresses>("data/ServerAddresses")!;
}
