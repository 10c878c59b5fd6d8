using System.Net.NetworkInformation;
using System.Security.Cryptography;

namespace Wemble.Host;

/// <summary>
/// What the computer offers besides the screen: the clipboard, the browser and the network. In a game with a window, a derived class uses
/// the real clipboard and browser. This class only remembers what was opened and copied, for tests and simulated games.
/// </summary>
public class Device(Run run)
{
    /// <summary>Web pages can open links with this scheme to return the player to the game.</summary>
    public const string LinkScheme = "hostdl";

    const string IdKey = "device_id";  // SAVE: the id is stored under this name

    /// <summary>
    /// The program that opens an address may fail later than this. Then the browser was open, and the player has only closed it.
    /// </summary>
    const double OpeningTimeoutSeconds = 20;

    bool? isOnline;
    Action? onOpeningFailed;
    double openedAt;

    /// <summary>
    /// Raised with the link when the browser returns the player to the game. Anybody can make such a link, so its content must not be
    /// trusted.
    /// </summary>
    public event Action<string> LinkArrived = _ => { };

    public static bool IsOwnLink(string text) => text.StartsWith(LinkScheme + "://", StringComparison.Ordinal) && !text.Any(char.IsControl);

    public void ReceiveLink(string link)
    {
        if (IsOwnLink(link)) LinkArrived(link);
    }

    /// <summary>A random id of this installation. It is made when it is first needed, and stored.</summary>
    public string Id
    {
        get
        {
            var prefs = run.Get<Prefs>();
            string? storedId = prefs.TextOrNull(IdKey);
            if (storedId != null) return storedId;
            prefs.Set(IdKey, RandomNumberGenerator.GetHexString(32, lowercase: true));
            prefs.Save();
            return prefs.Text(IdKey);
        }
    }

    /// <summary>Whether the computer is connected to any network. Tests can set it.</summary>
    public bool IsOnline
    {
        get => isOnline ?? NetworkInterface.GetIsNetworkAvailable();
        set => isOnline = value;
    }

    public string Model { get; set; } = System.Runtime.InteropServices.RuntimeInformation.OSDescription;

    /// <summary>The name of the graphics card. "0" if it isn't known.</summary>
    public string GraphicsCard { get; set; } = "0";

    /// <summary>Asks the system for the advertising id. Null on desktop computers, because they have none.</summary>
    public Func<Task<(string Id, string Error)>>? RequestAdvertisingId { get; set; }

    public virtual string Clipboard { get; set; } = "";

    /// <summary>The last address that <see cref="Open"/> was called with. Refused addresses don't count.</summary>
    public string? LastOpenedAddress { get; private set; }

    /// <summary>
    /// Whether the last address was opened, as far as the game knows. It may become false later, because some systems report only after a
    /// while that there is no browser.
    /// </summary>
    public bool HasOpenedLastAddress { get; private set; } = true;

    /// <summary>
    /// Opens a web page in the browser, or a new mail. Any other address is refused, because it may come from a server and could start a
    /// program.
    /// </summary>
    /// <param name="failed">Called if the address can't be opened: at once, or when the system reports it later.</param>
    public bool Open(string address, Action? failed = null)
    {
        bool isAllowed = Uri.TryCreate(address, UriKind.Absolute, out var uri) && uri.Scheme is "https" or "http" or "mailto";
        if (isAllowed)
        {
            LastOpenedAddress = uri!.AbsoluteUri;

            // OpenWithSystem can return true although there is no browser. Then HandleOpeningFailure needs these values later.
            onOpeningFailed = failed;
            openedAt = run.Clock.Real;
        }
        else run.Note($"'{address}' is no web page and no mail address: it is not opened.");
        HasOpenedLastAddress = isAllowed && OpenWithSystem(LastOpenedAddress!);
        if (!HasOpenedLastAddress) failed?.Invoke();
        return HasOpenedLastAddress;
    }

    /// <summary>Opens the address with the program that the system has for it.</summary>
    protected virtual bool OpenWithSystem(string address) => true;

    /// <summary>Called by a derived class if no program has opened the address after all. It may be called on any thread.</summary>
    protected void HandleOpeningFailure(string address) => run.Post(() =>
    {
        bool isOutdated = address != LastOpenedAddress || run.Clock.Real - openedAt > OpeningTimeoutSeconds;
        if (isOutdated) return;
        run.Note("No program has opened the last address.");
        HasOpenedLastAddress = false;
        onOpeningFailed?.Invoke();
    });
}
