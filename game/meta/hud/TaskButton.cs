using Wemble.Ui;
using static Wemble.Ui.Kit;

namespace Wemble.Meta;

/// <summary>Leads to the day's tasks. A new one, and one that the player's stars pay for, marks it and makes it beat.</summary>
sealed class TaskButton : View
{
    const float Side = 150, Swell = 1.1f;
    const double BeatSeconds = 1;

    bool isBeating;

    bool HasNews => Run.Get<MetaDataRepository>().HasTaskManagerNotif;

    protected override Component Build() => IconButton("task", StoryFlow.ShowPopupTaskManager, ButtonLook.Gold, Side)
        .Holding(Badge(() => HasNews ? 1 : 0).At(1, 0, 12, -12), MainContainer.InboxManager.WaitingHeartsBadge().At(0, 0, -12, -12));

    protected override void Frame()
    {
        if (isBeating || !HasNews) return;
        isBeating = true;
        Inside.ScaleTo(Swell, BeatSeconds).With(Ease.InOutSine).Loop(-1, yoyo: true);
    }
}
