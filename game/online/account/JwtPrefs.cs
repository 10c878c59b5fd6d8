namespace Wemble.Online;

/// <summary>The tokens, user name and password of the game's account. SAVE: don't change the key names.</summary>
public static class JwtPrefs
{
    internal const string CredentialsKey = "WEMBLE_JWT_CREDENTIALS_STORAGE_KEY", UsernameKey = "WEMBLE_JWT_LOGIN_INFO_STORAGE_KEY_USERNAME",
        PasswordKey = "WEMBLE_JWT_LOGIN_INFO_STORAGE_KEY_PASSWORD";

    public static class Credentials
    {
        public static bool IsCredentialsSaved() => LoadCredentials() != null;
        public static void SaveCredentials(JWTCredentials? value) => AccountPrefs.Set(CredentialsKey, StoredJson.Write(value));

        public static JWTCredentials? LoadCredentials()
        {
            string json = AccountPrefs.Text(CredentialsKey);
            return json == "" ? null : RemoteEntry.Parse<JWTCredentials>(json);
        }
    }

    public static class SigninInfo
    {
        public static void SaveUsername(string value) => AccountPrefs.Set(UsernameKey, value);
        public static void SavePassword(string value) => AccountPrefs.Set(PasswordKey, value);
        public static string LoadUsername() => AccountPrefs.Text(UsernameKey);
        public static string LoadPassword() => AccountPrefs.Text(PasswordKey);
        public static bool HasSigninInfo() => LoadUsername() != "" && LoadPassword() != "";

        public static void Reset()
        {
            SaveUsername("");
            SavePassword("");
        }
    }
}
