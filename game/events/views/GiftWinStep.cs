using Wemble.Inventory;
using Wemble.Level;
using Wemble.Ui;

namespace Wemble.Events;

/// <summary>Hands over a gift that the win has earned, and that is owed since.</summary>
/// <param name="box">The box of the step before, or where the gift comes from.</param>
sealed class GiftWinStep(Debt debt, Func<Component> box) : BaseWinStep
{
    public override IEnumerator<Wait> Show()
    {
        bool isTaken = false;
        GiftUnpackerPopup.Show(debt, () => isTaken = true, from: box());
        yield return Wait.Until(() => isTaken);
    }
}
