namespace Wemble.Online;

/// <summary>What sign-up, the sign-ins and the refresh answer, each with its share of the members.</summary>
sealed record AccountReply(AccountReply.Tokens? credentials, AccountReply.Login? login_info)
{
    public sealed record Tokens(string? access, string? refresh);
    public sealed record Login(string? username, string? password);

    public JWTCredentials? Pair() => credentials is { access: { } access, refresh: { } refresh } ? new(access, refresh) : null;
    public bool HasAccount() => Pair() != null && login_info is { username.Length: > 0, password.Length: > 0 };

    /// <summary>From now on the game is this account.</summary>
    public void Adopt()
    {
        JwtPrefs.SigninInfo.SaveUsername(login_info!.username!);
        JwtPrefs.SigninInfo.SavePassword(login_info.password!);
        JwtPrefs.Credentials.SaveCredentials(Pair());
    }
}
