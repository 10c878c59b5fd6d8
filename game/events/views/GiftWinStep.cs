using Wemble.Inventory;
using Wemble.Level;
using Wemble.Ui;

namespace Wemble.Events;

/// <summary>Hands over a gift that the win has earned, and that is owed since.</summary>
/// <param name="box">The box or chest of the step before: the gift comes out of its place.</param>
sealed class GiftWinStep(Debt debt, Func<Component> box) : BaseWinStep
{
    public override IEnumerator<Wait> Show()
    {
        bool isTaken = false;
        GiftUnpackerPopup.Show(debt, () => isTaken = true, from: box());
        yield return Wait.Until(() => isTaken);
    }
}
