namespace Wemble.LocalServices;

/// <summary>What the server reads of the game's own configuration of the teams.</summary>
sealed record ClanRules(ClanRules.Lists clanServerConfig, ClanRules.Hearts clanHeartRequestConfig, ClanRules.Seating teamConfig)
{
    public sealed record Lists(int ServerUpdateRateInMinutes);
    public sealed record Hearts(int MaximumNumberOfHeartsToDonate, double WaitTimeForFirstHeartRequest,
        double WaiteTimeForNextHeartRequest);
    public sealed record Seating(int MaxMembersCount, int UnlockedLevel);

    public int Seats => teamConfig.MaxMembersCount;
    public int LowestLevel => teamConfig.UnlockedLevel;
    public int LivesARequest => clanHeartRequestConfig.MaximumNumberOfHeartsToDonate;
    public TimeSpan FirstWait => TimeSpan.FromHours(clanHeartRequestConfig.WaitTimeForFirstHeartRequest);
    public TimeSpan NextWait => TimeSpan.FromHours(clanHeartRequestConfig.WaiteTimeForNextHeartRequest);
    public TimeSpan RankingPeriod => TimeSpan.FromMinutes(clanServerConfig.ServerUpdateRateInMinutes);
}
