using Wemble.Ui;

namespace Wemble.Online;

/// <summary>
/// Turns texts and addresses from a server into what the player sees. A server may send a term instead of a text: the key of a text that
/// the game has in both languages.
/// </summary>
public static class ServerWords
{
    /// <summary>
    /// The first character of names and chat messages of the town's residents. These are characters of the game that play beside the
    /// real players. After it comes the term of the text.
    /// </summary>
    const char ResidentPrefix = '\uE000';

    /// <summary>Whether the name or message is that of a resident, not of a real player.</summary>
    public static bool IsResident(string? text) => text is [ResidentPrefix, ..];

    /// <summary>
    /// The text to show for a name or a message. Those of residents are shown in the player's language, those of real players as they were
    /// written.
    /// </summary>
    public static string ToShownText(string? text)
    {
        if (IsResident(text)) return Translate(text![1..]) ?? "…";
        return text ?? "";
    }

    /// <summary>The text of a term, in the player's language. Null if this version of the game doesn't have the term.</summary>
    public static string? Translate(string? term)
    {
        if (term == null) return null;
        var texts = Run.Current.Get<Localization>();
        return texts.Has(term) ? texts.Get(term) : null;
    }

    /// <summary>The text of a term, in the player's language. Anything else is returned as it is.</summary>
    public static string TranslateIfTerm(string termOrText) => Translate(termOrText) ?? termOrText;

    /// <summary>
    /// Adds a line above an error message if the server didn't answer the last request, so that the player knows the cause.
    /// </summary>
    public static string WithCause(string failure, Uri server) =>
        Run.Current.Get<Web>().IsSilent(server) ? $"{LocalizationTerms.Server.Silent}\n{failure}" : failure;

    /// <summary>Opens a web page in the browser. Without a browser the player gets the address to copy.</summary>
    /// <param name="address">
    /// A web address, or a path at the main server, whose pages come in the player's language. Other addresses, such as "mailto:…", are
    /// ignored.
    /// </param>
    public static void OpenWebPage(string address)
    {
        if (address == "") return;
        bool isWebAddress = ServerAddresses.IsWebAddress(address);
        if (!isWebAddress && !IsPath(address)) return;
        string page = Run.Current.Get<Web>().ForBrowser(ServerAddresses.Of(address)).AbsoluteUri;

        // The language is only added to a path that has no query yet.
        if (!isWebAddress && !page.Contains('?')) page += $"?lang={(TranslationUtil.IsPersian() ? "fa" : "en")}";
        AddressPopup.Open(page);  // opens the browser, and shows the popup if that fails
    }

    static bool IsPath(string address)
    {
        if (address.StartsWith('/')) return true;  // on Linux, TryCreate takes "/help" for the complete address of a file
        bool isCompleteAddress = Uri.TryCreate(address, UriKind.Absolute, out _);
        return !isCompleteAddress;
    }
}
