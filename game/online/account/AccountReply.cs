namespace Wemble.Online;

/// <summary>The server's reply to a sign-up, a sign-in or a token refresh. Each of these fills only some of the members.</summary>
sealed record AccountReply(AccountReply.Tokens? credentials, AccountReply.Login? login_info)
{
    public sealed record Tokens(string? access, string? refresh);
    public sealed record Login(string? username, string? password);

    /// <returns>Null if the reply lacks a token.</returns>
    public JWTCredentials? ToCredentials() => credentials is { access: { } access, refresh: { } refresh } ? new(access, refresh) : null;

    public bool HasAccount() => ToCredentials() != null && login_info is { username.Length: > 0, password.Length: > 0 };

    public void SaveAsCurrentAccount()
    {
        JwtPrefs.SigninInfo.SaveUsername(login_info!.username!);
        JwtPrefs.SigninInfo.SavePassword(login_info.password!);
        JwtPrefs.Credentials.SaveCredentials(ToCredentials());
    }
}
