namespace Wemble.Online;

/// <summary>The secrets of the account. SAVE: the key names.</summary>
public static class JwtPrefs
{
    internal const string CredentialsKey = "WEMBLE_JWT_CREDENTIALS_STORAGE_KEY", UsernameKey = "WEMBLE_JWT_LOGIN_INFO_STORAGE_KEY_USERNAME",
        PasswordKey = "WEMBLE_JWT_LOGIN_INFO_STORAGE_KEY_PASSWORD";

    public static class Credentials
    {
        public static bool IsCredentialsSaved() => LoadCredentials() != null;
        public static void SaveCredentials(JWTCredentials? value) => AccountHere.Set(CredentialsKey, StoredJson.Write(value));
        public static JWTCredentials? LoadCredentials() => AccountHere.Text(CredentialsKey) is { Length: > 0 } json ? RemoteEntry.Parse<JWTCredentials>(json) : null;
    }

    public static class SigninInfo
    {
        public static void SaveUsername(string value) => AccountHere.Set(UsernameKey, value);
        public static void SavePassword(string value) => AccountHere.Set(PasswordKey, value);
        public static string LoadUsername() => AccountHere.Text(UsernameKey);
        public static string LoadPassword() => AccountHere.Text(PasswordKey);
        public static bool HasSigninInfo() => LoadUsername() != "" && LoadPassword() != "";

        public static void Reset()
        {
            SaveUsername("");
            SavePassword("");
        }
    }
}
