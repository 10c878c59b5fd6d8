using Wemble.Ui;

namespace Wemble.Level;

/// <summary>The heart that a lost or broken-off level costs.</summary>
static class OwedHeart
{
    /// <summary>Not in the first levels, and not while hearts are endless.</summary>
    public static bool IsAtStake(LevelManager level) => !level.IsFree && !MainContainer.MetaInventory.HeartInfinitActive;

    public static Component Warning(float height) =>
        Parts.Row(16, Parts.Layers(Parts.Icon("lose-heart", height).Breathes()), Kit.Caption(LocalizationTerms.Core.Popup.ExitLevel.Heart).OneLine());

    public static void Take()
    {
        GameLoopPref.CanDecreaseMove = false;
        AnalyticsSourceSink.Sink(Currencies.Heart, 1, AnalyticsSourceSink.ItemTypeMidLevel, AnalyticsSourceSink.ItemPartCore);
        MainContainer.MetaInventory.Heart--;
    }
}
