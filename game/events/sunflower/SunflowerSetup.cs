using Wemble.Level;
using Wemble.Meta;
using static Wemble.Host.Parts;

namespace Wemble.Events;

static class SunflowerSetup
{
    const FeaturesType ThisFeature = FeaturesType.Sunflower;

    public static void Register(Run run)
    {
        run.Get<Templates>().Register<InfoSunflowerPopup>(InfoSunflowerPopup.Path);
        run.Get<MapSockets>().Entered.Add(ThisFeature, EnterMap);
        run.Get<MapSockets>().EndIcons.Add(ThisFeature, MakeIcon);
        run.Get<LevelSockets>().PanelSections.Add(ThisFeature, MakeSection);
        run.Get<LevelScene>().Built += ConnectToLevel;
        run.Get<DebugSockets>().Options.Add(ThisFeature, new SunflowerOptions());
    }

    static void EnterMap()
    {
        EventSunflowerLogic.FinishIfOver();
        WinEvents.StoreRunningEvents();
        EventSunflowerLogic.RequestToShowPopups();
    }

    static MapIcon MakeIcon() => Part(name: "sunflower", new MapIcon("icon-sunflower", OpenInfo)
    {
        IsThere = () => EventSunflowerPref.IsSunflowerActive,
        UpperText = () => TimeUtil.FormatWithAllHours(EventSunflowerLogic.TimeLeft),
    });

    static void OpenInfo() => EventParts.RequestDialog(InfoSunflowerPopup.Path);

    static SunflowerSection? MakeSection(LevelStartPanelManager panel)
    {
        EventSunflowerLogic.CheckSunflowerState();
        if (!EventSunflowerPref.IsSunflowerActive) return null;

        // The panel has no room for both sections. While the player fills a chest of beginner's luck, only the chest is shown.
        if (Run.Current.Get<BeginnersLuckLogic>().HasChestToFill) return null;
        return Part(name: "flower", new SunflowerSection(panel));
    }

    static void ConnectToLevel(LevelParts parts)
    {
        SunflowerWin? win = null;
        EventSunflowerView? shownFlower = null;
        var sockets = parts.AttemptSockets;
        sockets.Won.Add(ThisFeature, () => win = EventSunflowerLogic.AddWin());

        // The corner of the win dialog shows the sunflower as it was before this win.
        sockets.WinCorner.Add(ThisFeature, () =>
            win == null ? null : Part("flower", new EventSunflowerView(win.Wins - 1, height: 300) { HasNumbers = false }));
        sockets.WinSteps.Add(ThisFeature, () => win == null ? null : new SunflowerTutorialStep());  // skips itself after the first time

        // The second step shows how the sunflower grows. If it reaches a gift, the third step opens the box that stands beside it.
        sockets.WinSteps.Add(ThisFeature, () => win == null ? null : new SunflowerIncreaseStep(win, flower => shownFlower = flower));
        sockets.WinSteps.Add(ThisFeature, () =>
        {
            if (win?.GiftRewards == null) return null;
            var gift = win.Gift!;
            return new GiftWinStep(win.GiftRewards, () => shownFlower!.HideBox(gift));
        });
    }
}
