using System.ComponentModel;

namespace Wemble.Events;

[Category("Hot Streak")]
sealed class HotStreakOptions
{
    [Option("Starts the hot streak, whatever the level.")]
    public void Force_Active_HotSteak_Level()
    {
        HotStreakModelV2.Current.IsActive = true;
        HotStreakLogic.StartHotStreak();
    }

    [Option("Counts one more win in a row. Works only while the hot streak runs.")]
    public void Add_HotSteak_Level() => HotStreakLogic.IncreaseLevel();

    [Option("Sets the wins in a row to 0.", ClosesPanel = true)]
    public void Reset_HotSteak_Level() => HotStreakLogic.ResetHotStreakLevel();

    [Option("Ends the hot streak until the game is started again.", ClosesPanel = true)]
    public void HotSteak_Disable()
    {
        HotStreakModelV2.Current.IsActive = false;
        HotStreakLogic.FinishHotStreak();
    }
}
