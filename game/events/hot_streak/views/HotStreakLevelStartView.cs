using Wemble.Level;
using Wemble.Meta;
using Wemble.Ui;
using static Wemble.Ui.Kit;

namespace Wemble.Events;

/// <summary>The cake before a level.</summary>
sealed class HotStreakLevelStartView(LevelStartPanelManager panel) : EventSection(panel)
{
    protected override Component Build() => Section(LocalizationTerms.General.Popup.HotStreak.Title, ShowInfo, null,
        Cake.Make(390, HotStreakLogic.GetLevel()),
        Caption(LocalizationTerms.General.Popup.HotStreak.Cake).OneLine());

    static void ShowInfo() => MainContainer.PopupManager.ShowDialog<InfoHotStreakPopup>(InfoHotStreakPopup.Path).IsOverPanel = true;

    protected override void Started() => TeachIfDue();

    /// <summary>Its lesson follows the sunflower's.</summary>
    public void TeachIfDue()
    {
        if (Lessons is not { IsTutorialShown: false } lessons || !MetaTutorialController.IsSunflowerTutorialShown || MetaTutorialController.IsHotStreakTutorialShown) return;
        MetaTutorialController.IsHotStreakTutorialShown = true;
        Teach(lessons.ShowHotStreak);
    }
}
