namespace Wemble.AdsAnalytics;

/// <summary>A few more moves, for who has given up a level today instead of paying.</summary>
public sealed class ExtraMoveAdvController() : BaseAdvController<ExtraMoveAdvConfig>(VideoAdType.ExtraMove, "extra_move")
{
    const string GiveUpsKey = "extra_move_adv_Count_user_lost_and_didnt_buy_coin";  // SAVE

    public override bool CanShowAd() => base.CanShowAd() && Stored.Int(GiveUpsKey) >= Config.showAdAfterCountOfNotBuying;

    public int AddedMoveInLose() => Config.moveAddedInLose;

    public static void IncrementCountUserLostAndDidntBuyCoin() => Stored.Set(GiveUpsKey, Stored.Int(GiveUpsKey) + 1);

    public override void ResetAdState()
    {
        base.ResetAdState();
        Stored.Set(GiveUpsKey, 0);
    }
}

public sealed class ExtraMoveAdvConfig : BaseAdvConfig
{
    public int moveAddedInLose, showAdAfterCountOfNotBuying;
}
