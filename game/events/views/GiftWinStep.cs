using Wemble.Inventory;
using Wemble.Level;
using Wemble.Ui;

namespace Wemble.Events;

/// <summary>A step of the win dialog in which the player unpacks the gift that an event gives for this win.</summary>
/// <param name="debt">The rewards in the gift. They were recorded when the level was won.</param>
/// <param name="findBox">Finds the box or chest that the previous step has shown. The gift appears in its place.</param>
sealed class GiftWinStep(Debt debt, Func<Component> findBox) : BaseWinStep
{
    public override IEnumerator<Wait> Show()
    {
        bool isTaken = false;
        GiftUnpackerPopup.Show(debt, () => isTaken = true, from: findBox());
        yield return Wait.Until(() => isTaken);
    }
}
