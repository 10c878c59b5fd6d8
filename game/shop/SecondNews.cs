using Wemble.Ui;

namespace Wemble.Shop;

/// <summary>
/// The screens that were told that a purchase failed. A player may look back at the game and then pay all the same, in the browser that is
/// still open: that screen hears of it after all.
/// </summary>
sealed class SecondNews
{
    sealed record Refused(PurchaseModel Model, BasePopup? Screen, PurchaseFeedback? Notice, Action<Sale> Bought)
    {
        public bool IsOver => Screen is not { IsGone: false } && Notice is not { IsGone: false };
    }

    readonly List<Refused> refused = [];

    /// <param name="screen">Null: the map itself sold it, and will show it.</param>
    public void Remember(PurchaseModel model, BasePopup? screen, Action<Sale> bought)
    {
        refused.RemoveAll(one => one.IsOver);
        refused.Add(new(model, screen, MainContainer.PopupManager.Top as PurchaseFeedback, bought));
    }

    /// <summary>Takes out the sale that it tells: only to a screen on which nothing lies but its own word of the failure.</summary>
    public void Tell(List<Sale> late)
    {
        foreach (var sale in late)
        {
            if (refused.FindLast(one => one.Model.IsSameAs(sale.Model) && (IsOnTop(one.Notice) || IsOnTop(one.Screen))) is not { } found) continue;
            if (IsOnTop(found.Notice)) found.Notice!.CloseSelf();
            if (!IsOnTop(found.Screen)) return;
            refused.Remove(found);
            late.Remove(sale);
            found.Bought(sale);
            return;
        }
    }

    static bool IsOnTop(BasePopup? dialog) => dialog is { IsGone: false, IsLeaving: false } && MainContainer.PopupManager.Top == dialog;
}
