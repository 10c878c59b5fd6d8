using Wemble.Level;
using Wemble.Meta;
using static Wemble.Host.Parts;

namespace Wemble.Events;

static class HotStreakSetup
{
    const FeaturesType Me = FeaturesType.HotStreak;

    public static void Register(Run run)
    {
        run.Get<Templates>().Register<InfoHotStreakPopup>(InfoHotStreakPopup.Path);
        run.Get<MapSockets>().Entered.Add(Me, EnterMap);
        run.Get<MapSockets>().LeftIcons.Add(Me, MakeIcon);
        run.Get<LevelSockets>().PanelSections.Add(Me, MakeSection);
        run.Get<LevelSockets>().BrokenOff.Add(Me, HotStreakLogic.ResetHotStreakLevel);
        run.Get<LevelScene>().Built += JoinLevel;
        run.Get<DebugSockets>().Options.Add(Me, new HotStreakOptions());
    }

    static void EnterMap()
    {
        HotStreakLogic.CheckAndStart();
        HotStreakLogic.RequestToShowPopups();
    }

    static MapIcon MakeIcon() => Part("streak", new MapIcon("icon-streak", () => EventParts.Request(InfoHotStreakPopup.Path)) { IsThere = HotStreakLogic.IsActive });

    static HotStreakLevelStartView? MakeSection(LevelStartPanelManager panel)
    {
        HotStreakLogic.CheckAndStart();
        return HotStreakLogic.IsActive() ? Part("cake", new HotStreakLevelStartView(panel)) : null;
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
        stakes.LoseNotices.Add(Me, () => stakes.Contest.GetAll().Any(contest => contest.Notice != null) ? null : Notice(WithCake));
        stakes.QuitNotices.Add(Me, () => Notice(() => StreakGifts.Make(LoseNotice.Size)));
    }

    static LoseNotice? Notice(Func<Component> things) => StreakGifts.Count == 0 ? null : new(LocalizationTerms.Core.Popup.LevelLose.HotStreak, things) { StaysVisible = true };

    static Component WithCake() =>
        Row(40, Layers(Cake.Tipping(150, StreakGifts.Count).At(.5f, .5f, 0, -10)).Size(160, LoseNotice.Size), StreakGifts.Make(LoseNotice.Size));
}
