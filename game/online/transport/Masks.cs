using System.Text.RegularExpressions;

namespace Wemble.Online;

/// <summary>For every line of the log that quotes a body: short, and without what opens an account or names a person.</summary>
public static partial class Masks
{
    const int Longest = 500;

    public static string Over(string text) => OverAll(text.Length > Longest ? text[..Longest] + "…" : text);

    /// <summary>Without cutting it short.</summary>
    public static string OverAll(string text) => Secret().Replace(text, "$1*****");

    /// <summary>Without its query, a name and password before its host, or a receipt at the end of its path.</summary>
    public static string Over(Uri address) => Receipt().Replace($"{address.Scheme}://{address.Authority}{address.AbsolutePath}", "*****");

    [GeneratedRegex("(?<=/token/)[^/]+$")]
    private static partial Regex Receipt();

    // Goes by the text, not by its structure: half a reply and JSON inside a string are masked too.
    [GeneratedRegex("""("(?:Authorization|password|access|refresh|social_token|device_id|email|token|refresh_token|receipt|transaction_id|buyer|deviceId|globalUniqueId|account_name|tavrin_id|username|device)\\*"\s*:\s*\\*")(?:[^"\\]|\\.)*""", RegexOptions.IgnoreCase)]
    private static partial Regex Secret();
}
