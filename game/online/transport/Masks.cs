using System.Text.RegularExpressions;

namespace Wemble.Online;

/// <summary>Hides passwords, tokens and personal data in texts that are written to the log.</summary>
public static partial class Masks
{
    const int MaxLength = 500;

    /// <summary>Hides the secrets in a text, for example a request's body, and shortens it.</summary>
    public static string ForLog(string text) => HideSecrets(text.Length > MaxLength ? text[..MaxLength] + "…" : text);

    public static string HideSecrets(string text) => SecretValue().Replace(text, "$1*****");

    /// <summary>Leaves out the query and the user name of an address, and hides a receipt at the end of its path.</summary>
    public static string ForLog(Uri address) => Receipt().Replace($"{address.Scheme}://{address.Authority}{address.AbsolutePath}", "*****");

    [GeneratedRegex("(?<=/token/)[^/]+$")]
    private static partial Regex Receipt();

    // Searches the text instead of parsing the JSON, so it also finds secrets in half a reply and in JSON inside a string.
    [GeneratedRegex("""("(?:Authorization|password|access|refresh|social_token|device_id|email|token|refresh_token|receipt|transaction_id|buyer|deviceId|globalUniqueId|account_name|tavrin_id|username|device)\\*"\s*:\s*\\*")(?:[^"\\]|\\.)*""", RegexOptions.IgnoreCase)]
    private static partial Regex SecretValue();
}
