using Wemble.AdsAnalytics;

namespace Wemble.Level;

/// <summary>
/// The booster that a film brings before a level. An offer stays the same from panel to panel until it was taken, or the player
/// got that booster another way.
/// </summary>
sealed class BoosterOffer(Run run)
{
    PreLevelBooster? offered;

    /// <summary>Null: there is none.</summary>
    public PreLevelBooster? For(int level)
    {
        var film = new LevelStartAdvController();
        film.ReportReady();
        if (!film.CanShowAd()) return null;
        // Not yet in the level that introduces a booster: it brings three as a gift.
        var possible = PreLevelBooster.All.Where(booster => level > booster.UnlockLevel && film.PossibleBoosters().Contains((int)booster.Item)).ToList();
        if (possible.Count == 0) return null;
        if (offered == null || offered.Stock > 0 || !possible.Contains(offered)) offered = possible[run.VisualRandom.Next(possible.Count)];
        return offered;
    }

    public void Take() => offered = null;
}
