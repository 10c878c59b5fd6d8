namespace Wemble.AdsAnalytics;

/// <summary>
/// Offers a video for extra moves when the player runs out of moves. The offer only appears after the player has given up often enough
/// today instead of buying extra moves.
/// </summary>
public sealed class ExtraMoveAdvController() : BaseAdvController<ExtraMoveAdvConfig>(VideoAdType.ExtraMove, "extra_move")
{
    const string GiveUpCountKey = "extra_move_adv_Count_user_lost_and_didnt_buy_coin";  // SAVE: don't change the key

    public override bool CanShowAd() => base.CanShowAd() && Stored.Int(GiveUpCountKey) >= Config.showAdAfterCountOfNotBuying;

    public int AddedMoveInLose() => Config.moveAddedInLose;

    public static void IncrementCountUserLostAndDidntBuyCoin() => Stored.Set(GiveUpCountKey, Stored.Int(GiveUpCountKey) + 1);

    public override void ResetAdState()
    {
        base.ResetAdState();
        Stored.Set(GiveUpCountKey, 0);
    }
}

public sealed class ExtraMoveAdvConfig : BaseAdvConfig
{
    public int moveAddedInLose, showAdAfterCountOfNotBuying;
}
