namespace Wemble.Foundation;

/// <summary>The addresses of the game's servers, from content/data/ServerAddresses.json.</summary>
public sealed class ServerAddresses
{
    /// <summary>The main server. If empty, the server that is built into the program is used.</summary>
    public string Server = "";

    /// <summary>The servers for single tasks. If one is empty, the main server is used.</summary>
    public string StartUpInformation = "", GiftCodes = "", Reports = "", Tournament = "";

    /// <summary>The addresses of this run. It is one shared object, so a change counts everywhere.</summary>
    public static ServerAddresses Current => Run.Current.Get<Assets>().Load<ServerAddresses>("data/ServerAddresses")!;

    /// <summary>The address of the main server, with a slash at the end.</summary>
    public static Uri Root => Current.Server.Length == 0 ? Web.BuiltInAddress : new(Current.Server.TrimEnd('/') + "/");

    /// <summary>Returns a full web address as it is. Any other text is taken as a path on the main server.</summary>
    public static Uri Of(string address) => IsWebAddress(address) ? new(address) : new(Root.AbsoluteUri + address.TrimStart('/'));

    public static bool IsWebAddress(string address) =>
        Uri.TryCreate(address, UriKind.Absolute, out var uri) && uri.Scheme is "http" or "https";
}
