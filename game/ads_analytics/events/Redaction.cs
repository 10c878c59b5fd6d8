using System.Text.RegularExpressions;

namespace Wemble.AdsAnalytics;

/// <summary>Error reports quote what servers and stores have said, and that may hold a password or a token, in JSON or not.</summary>
static partial class Redaction
{
    const string Hidden = "***";

    public static string Of(string text) => SignedToken().Replace(NamedSecret().Replace(Online.Masks.HideSecrets(text), "${name}" + Hidden), Hidden);

    [GeneratedRegex("""(?<name>(password|token|secret|signature|receipt)\w*\\?"?\s*[:=]\s*|Bearer\s+)(\\"[^"]*"|"(\\.|[^"\\])*"|[^\s,;&}]+)""", RegexOptions.IgnoreCase)]
    private static partial Regex NamedSecret();

    [GeneratedRegex(@"eyJ[\w-]+\.[\w-]+\.[\w-]*")]
    private static partial Regex SignedToken();
}
