using Wemble.Ui;

namespace Wemble.Online;

/// <summary>Texts and addresses that a server sent.</summary>
public static class ServerWords
{
    const char ResidentsMark = '\uE000';

    /// <summary>It is the name or a line of one of the town's residents, who wear a leaf.</summary>
    public static bool IsResident(string? text) => text is [ResidentsMark, ..];

    /// <summary>A resident's name or line in the player's language; a person's as he wrote it.</summary>
    public static string Shown(string? text) => IsResident(text) ? OfTerm(text![1..]) ?? "…" : text ?? "";

    /// <summary>Null where this version of the game doesn't know it.</summary>
    public static string? OfTerm(string? term) => term != null && Run.Current.Get<Localization>() is var texts && texts.Has(term) ? texts.Get(term) : null;

    /// <summary>The name of a term, or the words themselves.</summary>
    public static string TermOrWords(string sent) => OfTerm(sent) ?? sent;

    /// <summary>Opens a web page in the browser, and nothing else; a path means one of the maker's server.</summary>
    public static bool Open(string address) => ForBrowser(address) is { } page && Run.Current.Get<Device>().Open(page);

    /// <summary>The same, for a page that people read: the server's own come in their language, and without a browser they get the address to copy.</summary>
    public static void Visit(string address)
    {
        if (ForBrowser(address) is not { } page) return;
        bool isLanguageOpen = !ServerAddresses.IsWebAddress(address) && !page.Contains('?');
        AddressPopup.Open(isLanguageOpen ? $"{page}?lang={(TranslationUtil.IsPersian() ? "fa" : "en")}" : page);
    }

    static string? ForBrowser(string address)
    {
        bool isPath = address.StartsWith('/') || !Uri.TryCreate(address, UriKind.Absolute, out _);
        if (address.Length == 0 || !(isPath || ServerAddresses.IsWebAddress(address))) return null;
        return Run.Current.Get<Web>().ForBrowser(ServerAddresses.Of(address)).AbsoluteUri;
    }
}
