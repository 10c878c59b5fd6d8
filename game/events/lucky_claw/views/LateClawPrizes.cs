using Wemble.Meta;
using Wemble.Ui;

namespace Wemble.Events;

/// <summary>
/// Shows the player a ball on the map if the store has confirmed the payment after the claw's dialog was closed. Waits until nothing else
/// happens on the map.
/// </summary>
sealed class LateClawPrizes(LuckyClawLogic claw) : Component
{
    protected override void Frame()
    {
        if (claw.UnshownTries.Count == 0 || !MetaContainer.MetaStateModel.IsMapFree) return;
        var lateTry = claw.UnshownTries.Dequeue();

        // If the rewards were credited when the game started, there is nothing to show.
        if (!lateTry.OwedGoods.IsEmpty) GiftUnpackerPopup.Show(lateTry.OwedGoods, skin: lateTry.Skin);
    }
}
