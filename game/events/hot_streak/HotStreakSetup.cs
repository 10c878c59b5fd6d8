using Wemble.Foundation;
using Wemble.Host;
using Wemble.Level;

namespace Wemble.Events;

static class HotStreakSetup
{
    const FeaturesType Me = FeaturesType.HotStreak;

    public static void Register(Run run)
    {
        run.Get<Templates>().Register<InfoHotStreakPopup>(InfoHotStreakPopup.Path);
        run.Get<LevelSockets>().BrokenOff.Add(Me, HotStreakLogic.ResetHotStreakLevel);
        run.Get<LevelScene>().Built += JoinLevel;
    }

    static void JoinLevel(LevelParts parts)
    {
        int winsBefore = HotStreakLogic.GetLevel();
        var stakes = parts.Stakes;
        stakes.Boosters.Add(Me, () => StreakBoosters.Place(parts.Level));
        stakes.HasStreak.Add(Me, HotStreakLogic.IsActive);
        stakes.Won.Add(Me, HotStreakLogic.IncreaseLevel);
        stakes.GivenUp.Add(Me, HotStreakLogic.ResetHotStreakLevel);
        stakes.WinSteps.Add(Me, () => new HotStreakStep(winsBefore));
        stakes.LoseNotices.Add(Me, () => stakes.Contest.Ask().Any(contest => contest.Notice != null) ? null : Notice());
        stakes.QuitNotices.Add(Me, Notice);
    }

    static LoseNotice? Notice() => StreakGifts.Count == 0 ? null
        : new(LocalizationTerms.Core.Popup.LevelLose.HotStreak, () => StreakGifts.Make(LoseNotice.Size)) { Stays = true };
}
