using System.Text.Json;

namespace Wemble.Gifts;

/// <summary>Asks the server for the rewards of a gift code.</summary>
static class GiftCodeRequest
{
    const string Path = "gift-code/player/use";

    static readonly TimeSpan requestTimeout = TimeSpan.FromSeconds(15);

    sealed record RequestBody(string globalUniqueId, string gamePackageName, string env, string market, string code);
    sealed record ResponseBody(string? msg, Data? data);
    sealed record Data(GiftCodeModel? rewardsConfig);

    /// <summary>Whether gift codes can be used. If the built-in server is used for them, it must be running.</summary>
    public static bool IsPossible => !Web.IsBuiltIn(Server) || NetUtil.IsReachable(Server);

    public static Uri Server => ServerAddresses.Of(ServerAddresses.Current.GiftCodes);

    /// <returns>Null if the server has refused the code, or if it hasn't sent a readable answer.</returns>
    public static async Task<GiftCodeModel?> RequestGiftCode(string code)
    {
        var run = Run.Current;
        var body = new RequestBody(
            ABTestRepository.GetAdvertisementId(), BuildInfo.GetDefault().packagename, env: "prod", market: "all-markets", code);
        try
        {
            string text = await run.Get<Web>().PostJson(new(Server, Path), StoredJson.Write(body), requestTimeout);
            run.Note($"Received: {text}");
            var reply = StoredJson.Read<ResponseBody>(text);
            bool isAccepted = "ok".Equals(reply?.msg, StringComparison.OrdinalIgnoreCase);
            return isAccepted ? reply!.data?.rewardsConfig : null;
        }
        catch (Exception e) when (e is HttpRequestException or OperationCanceledException or JsonException)
        {
            run.Note($"Error While Sending: {e.Message}");
            return null;
        }
    }
}
