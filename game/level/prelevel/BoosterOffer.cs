using Wemble.AdsAnalytics;

namespace Wemble.Level;

/// <summary>Chooses the booster that the player can get for a rewarded video before a level.</summary>
sealed class BoosterOffer(Run run)
{
    PreLevelBooster? offered;

    /// <returns>Null if there is no video or no booster to offer.</returns>
    public PreLevelBooster? For(int level)
    {
        var video = new LevelStartAdvController();
        video.ReportReady();  // sent each time the panel before a level opens, even if it has no video to offer
        if (!video.CanShowAd()) return null;

        // In its unlock level a booster isn't offered, because the player gets three of it there as a gift.
        var possible = PreLevelBooster.All
            .Where(booster => level > booster.UnlockLevel && video.PossibleBoosters().Contains((int)booster.Item))
            .ToList();
        if (possible.Count == 0) return null;

        // Offer the same booster again and again until the player has some of it.
        bool canOfferSameAgain = offered != null && offered.Stock <= 0 && possible.Contains(offered);
        if (!canOfferSameAgain) offered = possible[run.VisualRandom.Next(possible.Count)];
        return offered;
    }

    /// <summary>Called when the player has watched the video. The next offer may be another booster.</summary>
    public void OnTaken() => offered = null;
}
