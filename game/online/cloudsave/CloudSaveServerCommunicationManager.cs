namespace Wemble.Online;

/// <summary>The requests of the cloud save.</summary>
static class CloudSaveServerCommunicationManager
{
    const string DataPath = "player/update/data/";

    /// <param name="number">How often a garden has been uploaded; null: this server doesn't count.</param>
    /// <param name="stamp">The <see cref="GardenStamp"/> of the last one.</param>
    public sealed record Kept(string? save_data, int? number, string? stamp)
    {
        /// <summary>An older version of the game has uploaded one without a stamp.</summary>
        public string StampOrNumber() => string.IsNullOrEmpty(stamp) ? $"#{number}" : stamp;
    }

    /// <param name="based_on">The number of the upload that it goes on from: the server refuses it if there has been another one since.</param>
    sealed record Upload(string save_data, int based_on, string stamp);

    public static Task<HttpResponse<AccountReply>> SignInToServerWithSocialAuth(SocialAuthData who) =>
        MakersApi.Send<AccountReply>(new("player/signin/?schema_type=google_id", HttpMethod.Post, needsAccessCredentials: false, Proof(who)));

    public static Task<HttpResponse<object>> UpdateEmail(SocialAuthData who) => MakersApi.Post<object>("player/update/email/", Proof(who));

    static object Proof(SocialAuthData who) => new { who.email, social_token = who.token };

    public static Task<HttpResponse<Kept>> SaveToServer(string payload, int basedOn, string stamp) => MakersApi.Post<Kept>(DataPath, new Upload(payload, basedOn, stamp));

    /// <summary>Without the garden itself.</summary>
    public static Task<HttpResponse<Kept>> AskForNumber() => MakersApi.Get<Kept>(DataPath);

    /// <param name="of">Another account, while the game keeps its own: if the load fails, nothing has changed.</param>
    public static Task<HttpResponse<Kept>> LoadFromServer(JWTCredentials? of = null) => of == null
        ? MakersApi.Post<Kept>(DataPath)
        : MakersApi.Send<Kept>(new(DataPath, HttpMethod.Post, needsAccessCredentials: false) { Headers = { ["Authorization"] = $"Bearer {of.AccessKey}" } });
}
