using Wemble.Ui;
using static Wemble.Ui.Kit;

namespace Wemble.Meta;

/// <summary>
/// Opens the day's tasks. The button has a badge if there is a new task, and pulsates, unless a lesson already points at it.
/// </summary>
sealed class TaskButton : View
{
    const float Side = 150, LargestScale = 1.1f;
    const double PulseSeconds = 1;

    /// <summary>Once the button pulsates, it goes on until the map closes.</summary>
    bool isPulsating;

    bool HasNews => Run.Get<MetaDataRepository>().HasTaskManagerNotif;

    protected override Component Build() =>
        IconButton("task", StoryFlow.ShowPopupTaskManager, ButtonLook.Gold, Side).Holding(Badge(() => HasNews).At(1, 0, 12, -12));

    protected override void Frame()
    {
        if (isPulsating || !HasNews || Run.Get<MapLessons>().IsShowTaskManagerIconTutorial) return;
        isPulsating = true;
        Inside.ScaleTo(LargestScale, PulseSeconds).With(Ease.InOutSine).Loop(times: -1, yoyo: true);
    }
}
