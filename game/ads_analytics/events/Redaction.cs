using System.Text.RegularExpressions;

namespace Wemble.AdsAnalytics;

/// <summary>
/// Removes passwords and tokens from the texts of reports. Error reports quote the answers of servers and stores, which may contain them,
/// in JSON or in plain text.
/// </summary>
static partial class Redaction
{
    const string Hidden = "***";

    public static string Of(string text)
    {
        string masked = Online.Masks.HideSecrets(text);
        masked = NamedSecret().Replace(masked, "${name}" + Hidden);
        return SignedToken().Replace(masked, Hidden);
    }

    /// <summary>A name such as "password", and the value that follows it.</summary>
    [GeneratedRegex("""(?<name>(password|token|secret|signature|receipt)\w*\\?"?\s*[:=]\s*|Bearer\s+)(\\"[^"]*"|"(\\.|[^"\\])*"|[^\s,;&}]+)""", RegexOptions.IgnoreCase)]
    private static partial Regex NamedSecret();

    /// <summary>A JSON web token. Its first part always begins with "eyJ".</summary>
    [GeneratedRegex(@"eyJ[\w-]+\.[\w-]+\.[\w-]*")]
    private static partial Regex SignedToken();
}
