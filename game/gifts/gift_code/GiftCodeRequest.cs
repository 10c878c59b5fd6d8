using System.Text.Json;

namespace Wemble.Gifts;

/// <summary>Asks the server what a code is worth.</summary>
static class GiftCodeRequest
{
    const string Path = "gift-code/player/use";

    static readonly TimeSpan longestWait = TimeSpan.FromSeconds(15);

    sealed record RequestBody(string globalUniqueId, string gamePackageName, string env, string market, string code);
    sealed record ResponseBody(string? msg, Data? data);
    sealed record Data(GiftCodeModel? rewardsConfig);

    /// <summary>Without a server no code is asked for.</summary>
    public static bool IsPossible => !Web.IsBuiltIn(Server) || NetUtil.IsReachable(Server);

    public static Uri Server => ServerAddresses.Of(ServerAddresses.Current.GiftCodes);

    /// <returns>Null: the code was refused, or no answer came that can be read.</returns>
    public static async Task<GiftCodeModel?> RequestGiftCode(string code)
    {
        var run = Run.Current;
        var body = new RequestBody(ABTestRepository.GetAdvertisementId(), BuildInfo.GetDefault().packagename, "prod", "all-markets", code);
        try
        {
            string text = await run.Get<Web>().PostJson(new(Server, Path), StoredJson.Write(body), longestWait);
            run.Note($"Received: {text}");
            var reply = StoredJson.Read<ResponseBody>(text);
            return "ok".Equals(reply?.msg, StringComparison.OrdinalIgnoreCase) ? reply!.data?.rewardsConfig : null;
        }
        catch (Exception e) when (e is HttpRequestException or OperationCanceledException or JsonException)
        {
            run.Note($"Error While Sending: {e.Message}");
            return null;
        }
    }
}
