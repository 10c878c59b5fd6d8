namespace Wemble.Foundation;

/// <summary>Where the game's servers are: content/data/ServerAddresses.json. An address that any setting leaves empty means <see cref="Server"/>.</summary>
public sealed class ServerAddresses
{
    public string StartUpInformation = "", GiftCodes = "", Reports = "", Tournament = "";

    /// <summary>The maker's server. Empty: the game's own, inside the program.</summary>
    public string Server = "";

    /// <summary>Those of this run; whoever changes them changes them for all.</summary>
    public static ServerAddresses Current => Run.Current.Get<Assets>().Load<ServerAddresses>("data/ServerAddresses")!;

    public static Uri Root => Current.Server.Length == 0 ? Web.OwnAddress : new(Current.Server.TrimEnd('/') + "/");

    /// <summary>A whole address as it stands; anything else is a path at the maker's server.</summary>
    public static Uri Of(string address) => IsWebAddress(address) ? new(address) : new(Root.AbsoluteUri + address.TrimStart('/'));

    public static bool IsWebAddress(string address) => Uri.TryCreate(address, UriKind.Absolute, out var whole) && whole.Scheme is "http" or "https";
}
