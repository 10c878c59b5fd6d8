using System.ComponentModel;

namespace Wemble.Events;

sealed class HotStreakOptions
{
    const string Group = "Hot Streak";

    [Category(Group)] public void Add_HotSteak_Level() => HotStreakLogic.IncreaseLevel();
    [Category(Group)] public void Reset_HotSteak_Level() => HotStreakLogic.ResetHotStreakLevel();

    [Category(Group)]
    public void Force_Active_HotSteak_Level()
    {
        HotStreakModelV2.Current.IsActive = true;
        HotStreakLogic.StartHotStreak();
    }

    [Category(Group)]
    public void HotSteak_Disable()
    {
        HotStreakModelV2.Current.IsActive = false;
        HotStreakLogic.FinishHotStreak();
    }
}
