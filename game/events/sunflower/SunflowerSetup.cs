using Wemble.Level;
using Wemble.Meta;
using static Wemble.Host.Parts;

namespace Wemble.Events;

static class SunflowerSetup
{
    const FeaturesType Me = FeaturesType.Sunflower;

    public static void Register(Run run)
    {
        run.Get<Templates>().Register<InfoSunflowerPopup>(InfoSunflowerPopup.Path);
        run.Get<MapSockets>().Entered.Add(Me, EnterMap);
        run.Get<MapSockets>().LeftIcons.Add(Me, MakeIcon);
        run.Get<LevelSockets>().PanelSections.Add(Me, MakeSection);
        run.Get<LevelScene>().Built += JoinLevel;
        run.Get<DebugSockets>().Options.Add(Me, new SunflowerOptions());
    }

    static void EnterMap()
    {
        EventSunflowerLogic.FinishIfOver();
        WinEvents.ReportRunning();
        EventSunflowerLogic.RequestToShowPopups();
    }

    static MapIcon MakeIcon() => Part("sunflower", new MapIcon("icon-sunflower", () => EventParts.Request(InfoSunflowerPopup.Path))
    {
        IsThere = () => EventSunflowerPref.IsSunflowerActive,
        Timer = () => TimeUtil.PresentTimeWithDayOrTime(EventSunflowerLogic.TimeLeft),
    });

    /// <summary>The beginner's chest takes its place.</summary>
    static SunflowerSection? MakeSection(LevelStartPanelManager panel)
    {
        EventSunflowerLogic.CheckSunflowerState();
        return EventSunflowerPref.IsSunflowerActive && !Run.Current.Get<BeginnersLuckLogic>().Counts ? Part("flower", new SunflowerSection(panel)) : null;
    }

    static void JoinLevel(LevelParts parts)
    {
        SunflowerWin? win = null;
        EventSunflowerView? flower = null;
        var stakes = parts.Stakes;
        stakes.Won.Add(Me, () => win = EventSunflowerLogic.AddWin());
        stakes.WinCorner.Add(Me, () => win == null ? null : Part("flower", new EventSunflowerView(win.Wins - 1, height: 300) { HasNumbers = false }));
        stakes.WinSteps.Add(Me, () => win == null ? null : new SunflowerTutorialStep());
        stakes.WinSteps.Add(Me, () => win == null ? null : new SunflowerIncreaseStep(win, shown => flower = shown));
        stakes.WinSteps.Add(Me, () => win is { Gift: { } gift, Debt: { } debt } ? new GiftWinStep(debt, () => flower!.TakeBox(gift)) : null);
    }
}
