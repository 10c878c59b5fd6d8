using System.ComponentModel;

namespace Wemble.Events;

sealed class HotStreakOptions
{
    const string Group = "Hot streak";

    [Category(Group)] public int Wins { get => HotStreakPref.Level; set => HotStreakPref.Level = value; }

    [Category(Group)]
    public void Start()
    {
        HotStreakModelV2.Current.IsActive = true;
        HotStreakLogic.StartHotStreak();
    }

    [Category(Group)]
    public void Finish()
    {
        HotStreakModelV2.Current.IsActive = false;
        HotStreakLogic.FinishHotStreak();
    }
}
