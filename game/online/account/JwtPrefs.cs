namespace Wemble.Online;

/// <summary>The secrets of the account, in the protected store. SAVE: the key names.</summary>
public static class JwtPrefs
{
    const string CredentialsKey = "WEMBLE_JWT_CREDENTIALS_STORAGE_KEY", UsernameKey = "WEMBLE_JWT_LOGIN_INFO_STORAGE_KEY_USERNAME",
        PasswordKey = "WEMBLE_JWT_LOGIN_INFO_STORAGE_KEY_PASSWORD";

    public static class Credentials
    {
        public static bool IsCredentialsSaved() => LoadCredentials() != null;
        public static void SaveCredentials(JWTCredentials? value) => Secrets.Write(CredentialsKey, StoredJson.Write(value));
        public static JWTCredentials? LoadCredentials() => Secrets.Read(CredentialsKey) is { Length: > 0 } json ? RemoteEntry.Parse<JWTCredentials>(json) : null;
    }

    public static class SigninInfo
    {
        public static void SaveUsername(string value) => Secrets.Write(UsernameKey, value);
        public static void SavePassword(string value) => Secrets.Write(PasswordKey, value);
        public static string LoadUsername() => Secrets.Read(UsernameKey);
        public static string LoadPassword() => Secrets.Read(PasswordKey);
        public static bool HasSigninInfo() => LoadUsername() != "" && LoadPassword() != "";

        public static void Reset()
        {
            SaveUsername("");
            SavePassword("");
        }
    }
}
