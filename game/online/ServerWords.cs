using Wemble.Ui;

namespace Wemble.Online;

/// <summary>Texts and addresses that a server sent.</summary>
public static class ServerWords
{
    const char ResidentsMark = '\uE000';

    /// <summary>It is the name or a line of one of the town's residents, who wear a leaf.</summary>
    public static bool IsResident(string? text) => text is [ResidentsMark, ..];

    /// <summary>A resident's name or line in the player's language; a person's as they wrote it.</summary>
    public static string Shown(string? text) => IsResident(text) ? OfTerm(text![1..]) ?? "…" : text ?? "";

    /// <summary>Null where this version of the game doesn't know it.</summary>
    public static string? OfTerm(string? term) => term != null && Run.Current.Get<Localization>() is var texts && texts.Has(term) ? texts.Get(term) : null;

    /// <summary>The name of a term, or the words themselves.</summary>
    public static string TermOrWords(string sent) => OfTerm(sent) ?? sent;

    /// <summary>A failure as the player is told of it: above it the cause, if that server does not answer.</summary>
    public static string WithCause(string failure, Uri server) =>
        Run.Current.Get<Web>().IsSilent(server) ? $"{LocalizationTerms.Server.Silent}\n{failure}" : failure;

    /// <summary>
    /// Opens a web page in the browser, and nothing else. A path means one of the maker's server, which comes in the player's language.
    /// Without a browser they get the address to copy.
    /// </summary>
    public static void Visit(string address)
    {
        bool isWeb = ServerAddresses.IsWebAddress(address), isPath = address.StartsWith('/') || !Uri.TryCreate(address, UriKind.Absolute, out _);
        if (address.Length == 0 || !(isPath || isWeb)) return;
        string page = Run.Current.Get<Web>().ForBrowser(ServerAddresses.Of(address)).AbsoluteUri;
        AddressPopup.Open(isWeb || page.Contains('?') ? page : $"{page}?lang={(TranslationUtil.IsPersian() ? "fa" : "en")}");
    }
}
