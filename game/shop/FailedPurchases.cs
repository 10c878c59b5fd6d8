using Wemble.Ui;

namespace Wemble.Shop;

/// <summary>
/// Remembers which screens told the player that a purchase had failed. The player may still pay afterwards, because the payment page can
/// still be open in the browser. Then the screen that sold the goods shows the success after all.
/// </summary>
sealed class FailedPurchases
{
    sealed record FailedPurchase(PurchaseModel Model, BasePopup? Screen, PurchaseFeedback? FailureMessage, Action<Sale> ShowSuccess)
    {
        public bool AreDialogsGone => IsGone(Screen) && IsGone(FailureMessage);

        static bool IsGone(BasePopup? dialog) => dialog == null || dialog.IsGone;
    }

    readonly List<FailedPurchase> failures = [];

    /// <summary>
    /// Lets <see cref="ShowOneUnseenSale"/> show the success if the player still pays, for example in the browser. Call it when the failure
    /// message is open.
    /// </summary>
    /// <param name="screen">The dialog that sold the goods. Null if they were sold on the map.</param>
    public void ShowSuccessIfPaidLater(PurchaseModel model, BasePopup? screen, Action<Sale> showSuccess)
    {
        failures.RemoveAll(failure => failure.AreDialogsGone);
        failures.Add(new(model, screen, MainContainer.PopupManager.Top as PurchaseFeedback, showSuccess));
    }

    /// <summary>
    /// Shows that a purchase has succeeded after all, on the screen that sold the goods. If the message of the failure is still open, it is
    /// closed first. If another dialog is open, nothing happens.
    /// </summary>
    /// <param name="unseenSales">Purchases whose success the player hasn't seen yet. The one that is shown is removed.</param>
    public void ShowOneUnseenSale(List<Sale> unseenSales)
    {
        foreach (var sale in unseenSales)
        {
            var failure = failures.FindLast(candidate =>
                candidate.Model.IsSameAs(sale.Model) && (IsOnTop(candidate.FailureMessage) || IsOnTop(candidate.Screen)));
            if (failure == null) continue;
            ReplaceFailureWithSuccess(failure, sale, unseenSales);
            return;
        }
    }

    /// <summary>Closes the failure message if it is still open, and shows the success on the screen that sold the goods.</summary>
    void ReplaceFailureWithSuccess(FailedPurchase failure, Sale sale, List<Sale> unseenSales)
    {
        if (IsOnTop(failure.FailureMessage)) failure.FailureMessage!.CloseSelf();

        // While the failure message is closing, it still covers the screen. The success is shown in a later frame then.
        if (!IsOnTop(failure.Screen)) return;
        failures.Remove(failure);
        unseenSales.Remove(sale);
        failure.ShowSuccess(sale);
    }

    static bool IsOnTop(BasePopup? dialog) => dialog is { IsGone: false, IsClosing: false } && MainContainer.PopupManager.Top == dialog;
}
