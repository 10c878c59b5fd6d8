namespace Wemble.LocalServices;

/// <summary>
/// The rules that the server reads from the game's own configuration of the teams. The parameters are named as in that file.
/// </summary>
sealed record ClanRules(ClanRules.Lists clanServerConfig, ClanRules.Hearts clanHeartRequestConfig, ClanRules.Membership teamConfig)
{
    public sealed record Lists(int ServerUpdateRateInMinutes);
    public sealed record Hearts(int MaximumNumberOfHeartsToDonate, double WaitTimeForFirstHeartRequest,
        double WaiteTimeForNextHeartRequest);
    public sealed record Membership(int MaxMembersCount, int UnlockedLevel);

    public int MaxMembers => teamConfig.MaxMembersCount;

    /// <summary>The level from which players can found and join teams.</summary>
    public int UnlockLevel => teamConfig.UnlockedLevel;
    public int LivesPerRequest => clanHeartRequestConfig.MaximumNumberOfHeartsToDonate;

    /// <summary>How long a new member waits before the first request for lives.</summary>
    public TimeSpan WaitAfterJoining => TimeSpan.FromHours(clanHeartRequestConfig.WaitTimeForFirstHeartRequest);

    /// <summary>How long a member waits between two requests for lives.</summary>
    public TimeSpan WaitAfterLifeRequest => TimeSpan.FromHours(clanHeartRequestConfig.WaiteTimeForNextHeartRequest);

    /// <summary>How often the rankings are calculated.</summary>
    public TimeSpan RankingPeriod => TimeSpan.FromMinutes(clanServerConfig.ServerUpdateRateInMinutes);
}
