using System.Net.NetworkInformation;
using System.Security.Cryptography;

namespace Wemble.Host;

/// <summary>
/// What the machine offers beside the screen: clipboard, browser, network. The window puts the real one into the run; this one
/// only remembers what was asked of it.
/// </summary>
public class Device(Run run)
{
    // SAVE: the name of the id.
    const string IdKey = "device_id";

    /// <summary>Of the links that lead back to the program.</summary>
    public const string Scheme = "hostdl";

    const double SecondsToComeUp = 20;

    bool? isOnline;
    Action? whenFailed;
    double openedAt;

    /// <summary>A browser has sent the player back. Anyone can write such a link: it proves nothing.</summary>
    public event Action<string> LinkArrived = _ => { };

    public static bool IsOwnLink(string text) => text.StartsWith(Scheme + "://", StringComparison.Ordinal) && !text.Any(char.IsControl);

    public void TakeLink(string link)
    {
        if (IsOwnLink(link)) LinkArrived(link);
    }

    /// <summary>Of this installation: made by chance when first asked for, and kept.</summary>
    public string Id
    {
        get
        {
            var prefs = run.Get<Prefs>();
            if (prefs.TextOrNull(IdKey) is { } known) return known;
            prefs.Set(IdKey, RandomNumberGenerator.GetHexString(32, lowercase: true));
            prefs.Save();
            return prefs.Text(IdKey);
        }
    }

    /// <summary>There is any network at all. Tests set it.</summary>
    public bool IsOnline
    {
        get => isOnline ?? NetworkInterface.GetIsNetworkAvailable();
        set => isOnline = value;
    }

    public string Model { get; set; } = System.Runtime.InteropServices.RuntimeInformation.OSDescription;

    /// <summary>What draws the window, as the driver calls it.</summary>
    public string Graphics { get; set; } = "0";

    /// <summary>Asks for the advertising identifier. Null, as on every desktop: the request is refused.</summary>
    public Func<Task<(string Id, string Error)>>? AdvertisingId { get; set; }

    public virtual string Clipboard { get; set; } = "";

    /// <summary>The last address that was opened.</summary>
    public string? Opened { get; private set; }

    /// <summary>Nothing speaks against it: some openers say only after a while that there is no browser.</summary>
    public bool HasOpened { get; private set; } = true;

    /// <summary>The last address has not come up after all. From any thread. Much later it is the browser that broke off.</summary>
    protected void TellOpeningFailed(string address) => run.Post(() =>
    {
        if (address != Opened || run.Clock.Real - openedAt > SecondsToComeUp) return;
        run.Note("No program has opened the last address.");
        HasOpened = false;
        whenFailed?.Invoke();
    });

    /// <summary>
    /// Opens a web page or begins a mail. Addresses may come from a server, so everything else is refused: it could start programs.
    /// </summary>
    /// <param name="failed">Called at once, or as soon as that is known.</param>
    public bool Open(string address, Action? failed = null)
    {
        bool isAllowed = Uri.TryCreate(address, UriKind.Absolute, out var uri) && uri.Scheme is "https" or "http" or "mailto";
        if (isAllowed) Opened = uri!.AbsoluteUri;
        else run.Note($"'{address}' is no web page and no mail address: it is not opened.");
        (whenFailed, openedAt) = (failed, run.Clock.Real);
        HasOpened = isAllowed && Show(Opened!);
        if (!HasOpened) failed?.Invoke();
        return HasOpened;
    }

    protected virtual bool Show(string address) => true;
}
