namespace Wemble.AdsAnalytics;

/// <summary>Offers a video for hearts to players who have none left.</summary>
public sealed class HeartAdvController() : BaseAdvController<HeartAdvConfig>(VideoAdType.Heart, "heart")
{
    /// <summary>
    /// SAVE: don't change the key name. Unlike the time in the base class, this one doesn't change when a new day resets the count.
    /// </summary>
    const string LastVideoTimeKey = "heart_last_time_watched_for_day_gap";

    public override bool CanShowAd()
    {
        if (!base.CanShowAd()) return false;
        if (!IsHeartAdvActiveByAbTest()) return false;
        bool needsHeart = MainContainer.MetaInventory is { Heart: 0, HeartInfinitActive: false };
        return needsHeart && HasDayGapPassed();
    }

    /// <summary>Whether enough days have passed since the last video for hearts.</summary>
    bool HasDayGapPassed()
    {
        var lastVideoTime = Stored.PastLocalTime(LastVideoTimeKey);
        return lastVideoTime == null || (Now - lastVideoTime.Value).TotalDays >= Config.dayGapBetweenAdvertise;
    }

    /// <summary>The server can turn this offer off. If it has sent nothing, or nothing readable, the offer is on.</summary>
    static bool IsHeartAdvActiveByAbTest()
    {
        if (!ABTestRepository.HeartAdData.IsThere) return true;
        return RewardAdInfo.GetHeartAdData()?.IsActive ?? true;
    }

    public int GetAddingHeart() => Config.addedHeart;

    public override void UpdateAdState()
    {
        base.UpdateAdState();
        Stored.Set(LastVideoTimeKey, Now);
    }
}

public sealed class HeartAdvConfig : BaseAdvConfig
{
    public int addedHeart, dayGapBetweenAdvertise;
}
