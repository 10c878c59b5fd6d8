using Wemble.Level;
using Wemble.Meta;
using Wemble.Ui;
using static Wemble.Ui.Kit;

namespace Wemble.Events;

/// <summary>Shows the hot streak as a cake, in a section beside the pre-level panel.</summary>
sealed class HotStreakLevelStartView(LevelStartPanelManager panel) : EventSection(panel)
{
    protected override Component Build() => Section(LocalizationTerms.General.Popup.HotStreak.Title, ShowInfo, countdown: null,
        Cake.Make(390, HotStreakLogic.GetLevel()),
        Caption(LocalizationTerms.General.Popup.HotStreak.Cake).OneLine());

    static void ShowInfo() =>
        MainContainer.PopupManager.ShowDialog<InfoHotStreakPopup>(InfoHotStreakPopup.Path).IsOverPreLevelPanel = true;

    protected override void Started() => ShowLessonIfDue();

    /// <summary>
    /// Shows the lesson about the hot streak once. It comes after the lesson about the sunflower, which calls this when it is over.
    /// </summary>
    public void ShowLessonIfDue()
    {
        var lessons = Lessons;
        if (lessons == null) return;
        bool isOtherLessonOpen = lessons.IsTutorialShown;
        bool hasSeenSunflowerLesson = MetaTutorialController.IsSunflowerTutorialShown;
        bool hasSeenThisLesson = MetaTutorialController.IsHotStreakTutorialShown;
        if (isOtherLessonOpen || !hasSeenSunflowerLesson || hasSeenThisLesson) return;
        MetaTutorialController.IsHotStreakTutorialShown = true;
        Teach(lessons.ShowHotStreak);
    }
}
