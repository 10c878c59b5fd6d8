using Wemble.Ui;

namespace Wemble.Level;

/// <summary>The heart that the player loses when they give up a level or leave it after a move.</summary>
static class HeartPenalty
{
    /// <summary>Whether the player would lose a heart in this level.</summary>
    public static bool AppliesTo(LevelManager level) => !level.IsBeginnerLevel && !MainContainer.MetaInventory.HeartInfinitActive;

    /// <summary>A picture and a text that warn the player of losing a heart.</summary>
    public static Component Warning(float height) => Parts.Row(16,
        Parts.Layers(Parts.Icon("lose-heart", height).Breathes()),
        Kit.Caption(LocalizationTerms.Core.Popup.ExitLevel.Heart).OneLine());

    /// <summary>From now on, the player loses no heart if the game ends in the middle of this level.</summary>
    public static void CancelForClosingGame() => GameLoopPref.CanDecreaseMove = false;

    public static void TakeHeart()
    {
        CancelForClosingGame();  // otherwise the next start of the game would take a heart again
        AnalyticsSourceSink.Sink(Currencies.Heart, 1, AnalyticsSourceSink.ItemTypeMidLevel, AnalyticsSourceSink.ItemPartCore);
        MainContainer.MetaInventory.Heart--;
    }
}
