namespace Wemble.AdsAnalytics;

/// <summary>A tool for who is stuck. The tournament counts its losses apart.</summary>
public sealed class PowerupAdvController(bool isTournament) : BaseAdvController<PowerupAdvConfig>(VideoAdType.PowerUp, "Powerup")
{
    // SAVE
    static string LossesKey(bool isTournament) => isTournament ? "lose_before_powerup_number_for_tournament" : "lose_before_powerup_number";

    /// <summary>How often the moves ran out since the last win or film.</summary>
    public static int Losses(bool isTournament) => Stored.Int(LossesKey(isTournament));
    public static void UpdateNeededLoseForPowerupAdv(bool isTournament) => Stored.Set(LossesKey(isTournament), Losses(isTournament) + 1);
    public static void ResetNeededLoseForPowerupAdv(bool isTournament) => Stored.Set(LossesKey(isTournament), 0);

    public override bool CanShowAd() => base.CanShowAd() && Losses(isTournament) >= (isTournament ? Config.neededLoseInTournament : Config.neededLose);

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

/// <summary>SAVE: the numbers are the server's.</summary>
public enum Powerups { Rake = 0, Trowel = 1, WaterPipe = 2 }
