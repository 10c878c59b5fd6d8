using Wemble.Inventory;

namespace Wemble.Clan;

/// <summary>The settings of the teams: content/data/Clan. Our server reads the same file.</summary>
public sealed class ClanConfig : CachingAbTestable<ClanConfig>
{
    public ClanActivationConfig clanActivationConfig = new(false);
    public ClanServerConfig clanServerConfig = new(0);
    public ClanHeartRequestConfig clanHeartRequestConfig = new(0, 0, 0, 0);
    public TeamConfig teamConfig = new(0, 0, new(RewardType.Coin, 0), 0);
    public ClanAvatarConfig clanAvatarConfig = new([], []);

    public static ClanConfig Current => Run.Current.Get<ClanContainer>().ClanConfig;
    public static TeamConfig Teams => Current.teamConfig;
    public static ClanHeartRequestConfig Hearts => Current.clanHeartRequestConfig;

    public override string GetKey() => "clan-config-key";
}

public sealed record ClanActivationConfig(bool IsClanActive);
public sealed record ClanServerConfig(int ServerUpdateRateInMinutes);

/// <summary>The rules for asking the team for hearts. The waiting times are in hours.</summary>
public sealed record ClanHeartRequestConfig(int MaximumNumberOfHeartsToDonate,
    [property: Duration] float WaitTimeForFirstHeartRequest, [property: Duration] float WaiteTimeForNextHeartRequest, int CoinRewardOfHelp);

public sealed record TeamConfig(int MaxMembersCount, int CreateTeamCoinCost, RewardItem TeamJoiningReward, int UnlockedLevel)
{
    public int RewardCoins() => TeamJoiningReward.Type == RewardType.Coin ? TeamJoiningReward.Value : 0;
}

/// <summary>The colours and logos for badges of teams. The first of each list is the default.</summary>
public sealed record ClanAvatarConfig(string[] Colours, string[] Logos);
