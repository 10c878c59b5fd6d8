using Wemble.Meta;
using Wemble.Ui;

namespace Wemble.Events;

/// <summary>Shows the ball of a try that was paid for after its dialog had gone, once the map is quiet.</summary>
sealed class LateClawPrizes(LuckyClawLogic claw) : Component
{
    protected override void Frame()
    {
        if (claw.Unshown.Count == 0 || !MetaContainer.MetaStateModel.IsMapFree) return;
        // The start of the game may have paid it.
        if (claw.Unshown.Dequeue() is { Prize.IsPaid: false } late) GiftUnpackerPopup.Show(late.Prize, skin: late.Skin);
    }
}
