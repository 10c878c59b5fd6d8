using Wemble.Ui;

namespace Wemble.Shop;

/// <summary>
/// Remembers which screens told the player that a purchase had failed. The player may still pay afterwards, because the payment page can
/// still be open in the browser. Then the screen that sold the goods shows the success after all.
/// </summary>
sealed class FailedPurchases
{
    sealed record FailedPurchase(PurchaseModel Model, BasePopup? Screen, PurchaseFeedback? FailureMessage, Action<Sale> Bought)
    {
        public bool AreDialogsGone => IsGone(Screen) && IsGone(FailureMessage);

        static bool IsGone(BasePopup? dialog) => dialog == null || dialog.IsGone;
    }

    readonly List<FailedPurchase> failures = [];

    /// <summary>Call it when the failure message is open.</summary>
    /// <param name="screen">The dialog that sold the goods. Null if they were sold on the map.</param>
    /// <param name="bought">Shows the success.</param>
    public void Remember(PurchaseModel model, BasePopup? screen, Action<Sale> bought)
    {
        failures.RemoveAll(failure => failure.AreDialogsGone);
        failures.Add(new(model, screen, MainContainer.PopupManager.Top as PurchaseFeedback, bought));
    }

    /// <summary>
    /// Tells the player that one late sale has succeeded, and removes it from the list. A late sale is a purchase that succeeded after the
    /// game had reported its failure. The success is shown on the screen that sold the goods. If that screen is closed or covered by
    /// another dialog, the sale stays in the list.
    /// </summary>
    public void ShowOneLateSale(List<Sale> lateSales)
    {
        foreach (var sale in lateSales)
        {
            var failure = failures.FindLast(candidate =>
                candidate.Model.IsSameAs(sale.Model) && (IsOnTop(candidate.FailureMessage) || IsOnTop(candidate.Screen)));
            if (failure == null) continue;
            if (IsOnTop(failure.FailureMessage)) failure.FailureMessage!.CloseSelf();

            // The screen can't show the success while the failure message is still closing. The sale then stays in the list, and the next
            // call of this method shows the success. If the player returns to the map before that, the map shows the success.
            if (!IsOnTop(failure.Screen)) return;
            failures.Remove(failure);
            lateSales.Remove(sale);
            failure.Bought(sale);
            return;
        }
    }

    static bool IsOnTop(BasePopup? dialog) => dialog is { IsGone: false, IsLeaving: false } && MainContainer.PopupManager.Top == dialog;
}
