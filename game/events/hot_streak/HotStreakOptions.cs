using System.ComponentModel;

namespace Wemble.Events;

[Category("Hot Streak")]
sealed class HotStreakOptions
{
    [Option("Switches the streak on, whatever the level.")]
    public void Force_Active_HotSteak_Level()
    {
        HotStreakModelV2.Current.IsActive = true;
        HotStreakLogic.StartHotStreak();
    }

    [Option("One more win in a row, while the streak is on.")]
    public void Add_HotSteak_Level() => HotStreakLogic.IncreaseLevel();

    [Option("Breaks the streak.", ClosesPanel = true)]
    public void Reset_HotSteak_Level() => HotStreakLogic.ResetHotStreakLevel();

    [Option("Switches the streak off, until the game starts again.", ClosesPanel = true)]
    public void HotSteak_Disable()
    {
        HotStreakModelV2.Current.IsActive = false;
        HotStreakLogic.FinishHotStreak();
    }
}
