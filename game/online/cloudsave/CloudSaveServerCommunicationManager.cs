namespace Wemble.Online;

/// <summary>The four requests of the cloud save.</summary>
static class CloudSaveServerCommunicationManager
{
    const string DataPath = "player/update/data/";

    public sealed record SaveData(string? save_data);

    public static Task<HttpResponse<AccountReply>> SignInToServerWithSocialAuth(SocialAuthData who) =>
        MakersApi.Send<AccountReply>(new("player/signin/?schema_type=google_id", HttpMethod.Post, needsAccessCredentials: false, Proof(who)));

    public static Task<HttpResponse<object>> UpdateEmail(SocialAuthData who) => MakersApi.Post<object>("player/update/email/", Proof(who));

    static object Proof(SocialAuthData who) => new { who.email, social_token = who.token };

    public static Task<HttpResponse<object>> SaveToServer(string payload) => MakersApi.Post<object>(DataPath, new SaveData(payload));

    /// <summary>With that account's token, while the game keeps its own: if the load fails, nothing has changed.</summary>
    public static Task<HttpResponse<SaveData>> LoadFromServer(JWTCredentials of) =>
        MakersApi.Send<SaveData>(new(DataPath, HttpMethod.Post, needsAccessCredentials: false) { Headers = { ["Authorization"] = $"Bearer {of.AccessKey}" } });
}
