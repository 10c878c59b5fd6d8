using Wemble.Level;
using Wemble.Meta;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Events;

/// <summary>The section of the sunflower beside the pre-level panel.</summary>
sealed class SunflowerSection(LevelStartPanelManager panel) : EventSection(panel)
{
    protected override Component Build() => Section(LocalizationTerms.Core.Popup.LevelWin.SunFlower.Title, ShowInfo,
        Countdown(() => EventSunflowerLogic.TimeLeft, format: TimeUtil.PresentTimeWithDayOrTime),
        Part("sunflower", new EventSunflowerView(EventSunflowerPref.Wins, height: 400) { HasNumbers = false }),
        Heading($"{Digits(EventSunflowerPref.Wins)}/{Digits(EventSunflowerLogic.SunflowerMaxLevel)}").OneLine());

    static void ShowInfo() =>
        MainContainer.PopupManager.ShowDialog<InfoSunflowerPopup>(InfoSunflowerPopup.Path).IsOverPreLevelPanel = true;

    /// <summary>Shows the lesson about the sunflower once, and after it the one about the hot streak.</summary>
    protected override void Started()
    {
        var lessons = Lessons;
        if (lessons == null || MetaTutorialController.IsSunflowerTutorialShown) return;
        MetaTutorialController.IsSunflowerTutorialShown = true;
        Teach(lessons.ShowSunflowerTutorial,
            onFinished: () => StartPanel.Object.FindBelow<HotStreakLevelStartView>()?.ShowLessonIfDue());
    }
}
