using System.Text.Json.Nodes;
using Wemble.Foundation;
using Wemble.Gifts;
using Wemble.Splash;

namespace Wemble.ContentBuilder;

/// <summary>
/// The classes with which the files of data/Server/ are checked. They must have the same members as the server's own classes in
/// local_services/. Those can't be used here, because the server is compiled after the content is built.
/// </summary>
static class ServerForms
{
    public sealed record GiftCode(string Name, string[] Spellings, GiftCodeModel Gift, int[]? Months = null);
    public sealed record GameServerKeys(string serverKey, string functionKey);

    public sealed record StartUp(
        StartUpReply.UpdateInfo update_info, StartUpReply.MarketInfo market_info,
        JsonObject? meta_news = null, JsonNode? iap_determiner = null, JsonObject? api_keys = null) : IChecked
    {
        public string? FindFault() => update_info.min_version_code > update_info.current_version_code
            ? "nobody is told to update to a \"min_version_code\" above the \"current_version_code\": raise both" : null;
    }

    public sealed record Sponsors(string[] Shops, string AnalyticToken, SponsorGift OnMap, SponsorGift InInbox);
    public sealed record SponsorGift(int RewardType, int RewardAmount, int MinLevel);

    public sealed record ResidentTeams(TeamPlan[] Teams);
    public sealed record TeamPlan(
        string Term, string Badge, int Members, bool IsPrivate = false, int? FromLevel = null,
        string[]? People = null, string[]? Scene = null);

    public sealed record ContestPlans(ChampionsPlan Champions, RacePlan Race, ItemYield[] Colours, Paces Quick, Paces Slow);
    public sealed record ChampionsPlan(int Residents, int Quick, int ColourEvery, JsonArray Prizes);
    public sealed record RacePlan(ItemYield?[] Kinds, int TicketHauls, int[] GiftHauls, int KeptDays, int[] Quick);
    public sealed record ItemYield(int Item, double Median, double Mean);
    public sealed record Paces(double Least, double Most);
}
