using Wemble.Online;
using Wemble.Ui;

namespace Wemble.Shop;

/// <summary>
/// Sells something for money and shows the player how it goes: a waiting dialog, then either a failure message, or a success message and
/// the goods.
/// </summary>
public static class Checkout
{
    const double CoinShowerDelaySeconds = .15;
    const float CoinShowerHeight = 130;

    /// <summary>Starts a purchase. While another one runs, nothing happens.</summary>
    /// <param name="onBought">
    /// Called after the payment. It must give the player the goods, for example in a gift box. By default <see cref="ShowSuccess"/>.
    /// </param>
    /// <param name="onFailed">By default <see cref="ShowFailure"/>.</param>
    public static void Buy(PurchaseModel model, Action<Sale>? onBought = null, Action<PurchaseError>? onFailed = null)
    {
        onBought ??= sale => ShowSuccess(sale);
        onFailed ??= ShowFailure;
        var popups = MainContainer.PopupManager;
        var sellingScreen = popups.Top;

        // Dialogs that wait, for example the next offer, would otherwise open over the selling screen when the payment dialog closes.
        if (sellingScreen != null) popups.PausePopupQueue(sellingScreen);
        if (MainContainer.PurchaseHandler is not { } handler)
        {
            Run.Current.Note("error: Must Set The PaymentMethod Before Using Purchase");
            onFailed(PurchaseError.DontSupportPurchasing);
            return;
        }
        if (handler.IsPurchasing) return;
        var waiting = Waiting.Show();  // closes together with the selling screen
        handler.Purchase(model,
            onSuccess: sale =>
            {
                bool isScreenClosed = waiting.Dialog.IsGone;
                waiting.Dispose();
                if (isScreenClosed) handler.UnseenSales.Add(sale);  // the shop or the map gives the player the goods later
                else onBought(sale);
            },
            onFailed: error =>
            {
                bool isScreenClosed = waiting.Dialog.IsGone;
                waiting.Dispose();
                if (isScreenClosed) return;  // the failure is only shown while the screen is open
                onFailed(error);
                // The player can still pay after the failure, because the payment page can stay open in the browser.
                Run.Current.Get<FailedPurchases>().ShowSuccessIfPaidLater(model, sellingScreen, onBought);
            });
    }

    public static void ShowFailure(PurchaseError error)
    {
        bool isPaymentFailure = error == PurchaseError.PurchaseFailed;
        PurchaseFeedback.ShowFailure(isPaymentFailure ? PurchaseFailedText() : LocalizationTerms.General.Purchase.FailedToAddReward);
    }

    /// <summary>Like <see cref="ShowFailure"/>, but with a message of its own if the store didn't confirm the payment.</summary>
    public static void ShowDetailedFailure(PurchaseError error)
    {
        if (error == PurchaseError.VerificationFailed) PurchaseFeedback.ShowFailure(LocalizationTerms.General.Purchase.InfoInvalid);
        else ShowFailure(error);
    }

    static string PurchaseFailedText() => WithAdvice(WithCause(LocalizationTerms.General.Purchase.Failed));

    /// <summary>
    /// The message for a failed purchase. It also says what the player can do if they may have paid already, or can still pay.
    /// </summary>
    public static string WithAdvice(string failure)
    {
        if (MainContainer.PurchaseHandler is { WasBlockedByUnknownPayment: true }) return LocalizationTerms.Shop.Waiting.InDoubt;
        if (MainContainer.PurchaseHandler is not { IsStillPayable: true }) return failure;

        // This purchase is paid on a web page. If the page has opened in the browser, the player can still pay there.
        bool hasPageOpened = Run.Current.Get<Device>().HasOpenedLastAddress;
        if (hasPageOpened)
        {
            string advice = LocalizationTerms.Shop.Waiting.StillPayable;
            return $"{failure}\n{advice}";
        }
        string reason = LocalizationTerms.Shop.Waiting.NoBrowser;
        return $"{reason}\n{failure}";
    }

    /// <summary>If the payment server doesn't answer, adds that cause to the failure message.</summary>
    static string WithCause(string failure) => ServerWords.WithCause(failure, ServerAddresses.Root);

    /// <summary>Shows the success message. When the player closes it, a gift box with the goods opens.</summary>
    /// <param name="onFinished">Called after the gift box.</param>
    public static void ShowSuccess(Sale sale, string? picture = null, Action? onFinished = null) =>
        ShowMessage(
            picture ?? PurchaseFeedback.Success, LocalizationTerms.General.Purchase.Success, () => ShowGift(sale, onFinished, picture));

    /// <summary>Shows a success message without a gift box.</summary>
    public static void ShowMessage(string picture, string text, Action? onClosed = null)
    {
        var message = PurchaseFeedback.Show(picture, text, onClosed);
        bool isProductPicture = picture != PurchaseFeedback.Success;
        if (isProductPicture) message.ScaleIcon(2);
        message.Object.Later(CoinShowerDelaySeconds, () => message.Object.StartBurst("coin-shower", new(0, CoinShowerHeight, 0)));
        PlindoAudio.Play(AudioLibrary.COINS);
    }

    /// <summary>
    /// Opens a gift box with the goods that the player has paid for and not received yet (the sale's debt). If they have received all of
    /// them, only <paramref name="onFinished"/> is called.
    /// </summary>
    /// <param name="picture">The picture of the pack that was sold. The gift box gets its colour.</param>
    public static void ShowGift(Sale sale, Action? onFinished = null, string? picture = null)
    {
        // A gift box can't show an event's currency. If there is nothing else, the currency is credited without a gift box.
        if (sale.OwedGoods.Rewards is [{ Type: RewardType.CollectableCurrency }]) sale.OwedGoods.CreditAll();
        if (sale.OwedGoods.IsEmpty)
        {
            onFinished?.Invoke();
            return;
        }
        string boxKey = picture == null ? "" : GiftBoxSpriteContainer.FindBySprite(Run.Current.Get<Pictures>().Of(picture)).Key;
        GiftUnpackerPopup.Show(sale.OwedGoods, onFinished, boxKey);
    }
}
