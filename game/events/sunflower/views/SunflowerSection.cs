using Wemble.Level;
using Wemble.Meta;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Events;

/// <summary>The sunflower before a level.</summary>
sealed class SunflowerSection(LevelStartPanelManager panel) : EventSection(panel)
{
    protected override Component Build() => Section(LocalizationTerms.Core.Popup.LevelWin.SunFlower.Title, ShowInfo,
        Countdown(() => EventSunflowerLogic.TimeLeft, format: TimeUtil.PresentTimeWithDayOrTime),
        Part("sunflower", new EventSunflowerView(EventSunflowerPref.PassedLevels, height: 400) { HasNumbers = false }),
        Heading($"{Digits(EventSunflowerPref.PassedLevels)}/{Digits(EventSunflowerLogic.SunflowerMaxLevel)}").OneLine());

    static void ShowInfo() => MainContainer.PopupManager.ShowDialog<InfoSunflowerPopup>(InfoSunflowerPopup.Path).IsOverPanel = true;

    protected override void Started()
    {
        if (Lessons is not { } lessons || MetaTutorialController.IsSunflowerTutorialShown) return;
        MetaTutorialController.IsSunflowerTutorialShown = true;
        Teach(lessons.ShowSunflowerTutorial, then: () => StartPanel.Object.FindBelow<HotStreakLevelStartView>()?.TeachIfDue());
    }
}
