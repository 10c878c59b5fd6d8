namespace Wemble.AdsAnalytics;

/// <summary>A heart for who has none.</summary>
public sealed class HeartAdvController() : BaseAdvController<HeartAdvConfig>(VideoAdType.Heart, "heart")
{
    const string DayGapKey = "heart_last_time_watched_for_day_gap";  // SAVE

    public override bool CanShowAd() => base.CanShowAd() && IsHeartAdvActiveByAbTest()
        && MainContainer.MetaInventory is { Heart: 0, HeartInfinitActive: false }
        && (Stored.PastLocalTime(DayGapKey) is not { } last || (Now - last).TotalDays >= Config.dayGapBetweenAdvertise);

    static bool IsHeartAdvActiveByAbTest() => !ABTestRepository.HeartAdData.IsThere || (RewardAdInfo.GetHeartAdData()?.IsActive ?? true);

    public int GetAddingHeart() => Config.addedHeart;

    public override void UpdateAdState()
    {
        base.UpdateAdState();
        Stored.Set(DayGapKey, Now);
    }
}

public sealed class HeartAdvConfig : BaseAdvConfig
{
    public int addedHeart, dayGapBetweenAdvertise;
}
