namespace Wemble.Online;

/// <summary>The cloud save's requests to the server.</summary>
static class CloudSaveServerCommunicationManager
{
    /// <summary>A POST with a garden saves it, a POST without one loads the garden, and a GET asks about the last upload.</summary>
    const string DataPath = "player/update/data/";

    /// <summary>The garden that the server has for this account.</summary>
    /// <param name="save_data">The garden itself. Null in replies that only contain its number and stamp.</param>
    /// <param name="number">How many times a garden was uploaded. Null if the server is older and doesn't count.</param>
    /// <param name="stamp">The <see cref="GardenStamp"/> of the last upload.</param>
    public sealed record StoredGarden(string? save_data, int? number, string? stamp)
    {
        /// <summary>The upload's stamp. Older versions of the game send none. Then it is made from the upload's number: "#5".</summary>
        public string GetStamp() => string.IsNullOrEmpty(stamp) ? $"#{number}" : stamp;
    }

    /// <param name="based_on">How many uploads the game knows of. If the server has more, it refuses this one.</param>
    sealed record Upload(string save_data, int based_on, string stamp);

    /// <summary>Asks for the game account that is linked to the player's own account.</summary>
    public static Task<HttpResponse<AccountReply>> SignInToServerWithSocialAuth(SocialAuthData signedIn) =>
        MainServer.Send<AccountReply>(
            new("player/signin/?schema_type=google_id", HttpMethod.Post, needsAccessCredentials: false, AccountProof(signedIn)));

    /// <summary>Links the game's account to the player's own account.</summary>
    public static Task<HttpResponse<object>> UpdateEmail(SocialAuthData signedIn) =>
        MainServer.Post<object>("player/update/email/", AccountProof(signedIn));

    static object AccountProof(SocialAuthData signedIn) => new { signedIn.email, social_token = signedIn.token };

    public static Task<HttpResponse<StoredGarden>> SaveToServer(string payload, int knownUploads, string stamp) =>
        MainServer.Post<StoredGarden>(DataPath, new Upload(payload, knownUploads, stamp));

    /// <summary>Asks for the number and stamp of the last upload, without the garden itself.</summary>
    public static Task<HttpResponse<StoredGarden>> AskAboutLastUpload() => MainServer.Get<StoredGarden>(DataPath);

    /// <param name="account">
    /// The account whose garden is loaded. The game doesn't change to this account, so nothing has changed if the request fails. Null: the
    /// game's current account.
    /// </param>
    public static Task<HttpResponse<StoredGarden>> LoadFromServer(JWTCredentials? account = null)
    {
        if (account == null) return MainServer.Post<StoredGarden>(DataPath);
        var request = new JWTRequest(DataPath, HttpMethod.Post, needsAccessCredentials: false);
        request.Headers["Authorization"] = $"Bearer {account.AccessKey}";
        return MainServer.Send<StoredGarden>(request);
    }
}
