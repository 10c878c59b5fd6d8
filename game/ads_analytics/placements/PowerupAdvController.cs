namespace Wemble.AdsAnalytics;

/// <summary>
/// Offers a video for a tool during a level. The offer only appears after the player has run out of moves often enough. Levels of the
/// tournament have their own count.
/// </summary>
public sealed class PowerupAdvController(bool isTournament) : BaseAdvController<PowerupAdvConfig>(VideoAdType.PowerUp, "Powerup")
{
    // SAVE: don't change the key names.
    static string LossCountKey(bool isTournament) =>
        isTournament ? "lose_before_powerup_number_for_tournament" : "lose_before_powerup_number";

    /// <summary>
    /// How often the player has run out of moves since the last win or the last video for a tool. A new day resets it too.
    /// </summary>
    public static int LossCount(bool isTournament) => Stored.Int(LossCountKey(isTournament));

    /// <summary>Adds one to <see cref="LossCount"/>. Called when the player runs out of moves.</summary>
    public static void UpdateNeededLoseForPowerupAdv(bool isTournament) =>
        Stored.Set(LossCountKey(isTournament), LossCount(isTournament) + 1);
    public static void ResetNeededLoseForPowerupAdv(bool isTournament) => Stored.Set(LossCountKey(isTournament), 0);

    public override bool CanShowAd()
    {
        if (!base.CanShowAd()) return false;
        int neededLossCount = isTournament ? Config.neededLoseInTournament : Config.neededLose;
        return LossCount(isTournament) >= neededLossCount;
    }

    /// <summary>How many pieces of this tool the player gets for a video.</summary>
    public int GetRewardAmount(RewardType tool)
    {
        var kind = tool switch { RewardType.Rake => Powerups.Rake, RewardType.Trowel => Powerups.Trowel, _ => Powerups.WaterPipe };
        return Config.PowerupRewardTypes.Find(reward => reward?._powerupKind == kind)?.amountOfReward ?? 1;
    }

    public override void UpdateAdState()
    {
        base.UpdateAdState();
        ResetNeededLoseForPowerupAdv(isTournament);
    }

    public override void ResetAdState()
    {
        base.ResetAdState();
        ResetNeededLoseForPowerupAdv(isTournament: true);
        ResetNeededLoseForPowerupAdv(isTournament: false);
    }
}

public sealed class PowerupAdvConfig : BaseAdvConfig
{
    public int neededLose, neededLoseInTournament;
    public List<PowerupRewardType?> PowerupRewardTypes = [];
}

public sealed record PowerupRewardType(Powerups _powerupKind, int amountOfReward);

/// <summary>The tools. SAVE: don't change the numbers, because the server uses them.</summary>
public enum Powerups { Rake = 0, Trowel = 1, WaterPipe = 2 }
