using Wemble.Online;
using Wemble.Ui;

namespace Wemble.Shop;

/// <summary>A purchase as the player sees it: the waiting, the word that it failed, the thanks and the gift.</summary>
public static class Checkout
{
    const double ShowerAfter = .15;
    const float ShowerAbove = 130;

    /// <summary>A second click while it runs does nothing.</summary>
    /// <param name="bought">All is stored by then. It shows the sale's debt or credits it; null: <see cref="Thank"/>.</param>
    /// <param name="failed">Null: <see cref="ShowFailure"/>.</param>
    public static void Buy(PurchaseModel model, Action<Sale>? bought = null, Action<PurchaseError>? failed = null)
    {
        bought ??= sale => Thank(sale);
        failed ??= ShowFailure;
        if (MainContainer.PurchaseHandler is not { } handler)
        {
            Run.Current.Note("error: Must Set The PaymentMethod Before Using Purchase");
            failed(PurchaseError.DontSupportPurchasing);
            return;
        }
        if (handler.IsPurchasing) return;
        var screen = MainContainer.PopupManager.Top;
        var waiting = Waiting.Show();
        handler.Purchase(model,
            sale =>
            {
                if (End(waiting)) bought(sale);
                else handler.LateSales.Add(sale);
            },
            error =>
            {
                if (!End(waiting)) return;
                failed(error);
                Run.Current.Get<SecondNews>().Remember(model, screen, bought);
            });
    }

    /// <returns>False: the screen that sold has gone meanwhile.</returns>
    static bool End(Waiting waiting)
    {
        bool isThere = !waiting.Dialog.IsGone;
        waiting.Dispose();
        return isThere;
    }

    public static void ShowFailure(PurchaseError error) =>
        PurchaseFeedback.ShowFailure(error is PurchaseError.PurchaseFailed ? Failed() : LocalizationTerms.General.Purchase.FailedToAddReward);

    /// <summary>The page in the browser can still be paid; or it never came up; or nobody knows yet whether the last try was paid.</summary>
    static string Failed()
    {
        if (MainContainer.PurchaseHandler is { WasHeldBack: true }) return LocalizationTerms.Shop.Waiting.InDoubt;
        string words = WithCause(LocalizationTerms.General.Purchase.Failed);
        if (MainContainer.PurchaseHandler is not { IsStillPayable: true }) return words;
        return Run.Current.Get<Device>().HasOpened ? $"{words}\n{LocalizationTerms.Shop.Waiting.StillPayable}" : $"{LocalizationTerms.Shop.Waiting.NoBrowser}\n{words}";
    }

    /// <summary>Nothing was bought: did the server that keeps the books not answer?</summary>
    public static string WithCause(string failure) => ServerWords.WithCause(failure, ServerAddresses.Root);

    /// <summary>The same, with words of its own for a payment that was not confirmed.</summary>
    public static void ShowFailureOrDoubt(PurchaseError error)
    {
        if (error == PurchaseError.VerificationFailed) PurchaseFeedback.ShowFailure(LocalizationTerms.General.Purchase.InfoInvalid);
        else ShowFailure(error);
    }

    /// <summary>The message of success, then one gift with the goods, however the message is closed.</summary>
    /// <param name="then">After the gift.</param>
    public static void Thank(Sale sale, string? picture = null, Action? then = null) =>
        Tell(picture ?? PurchaseFeedback.Success, LocalizationTerms.General.Purchase.Success, () => Give(sale, then, picture));

    /// <summary>The message alone.</summary>
    public static void Tell(string picture, string words, Action? closed = null)
    {
        var message = PurchaseFeedback.Show(picture, words, closed);
        if (picture != PurchaseFeedback.Success) message.ScaleIcon(2);
        message.Object.Later(ShowerAfter, () => message.Object.Throw("coin-shower", new(0, ShowerAbove, 0)));
        PlindoAudio.Play(AudioLibrary.COINS);
    }

    /// <summary>The gift alone; none where nothing is owed.</summary>
    /// <param name="picture">Of the pack that was sold: a gift box opens in its colour.</param>
    public static void Give(Sale sale, Action? then = null, string? picture = null)
    {
        // The event's currency has no card in a gift: alone it would come in an empty box.
        if (sale.Debt.Rewards is [{ Type: RewardType.CollectableCurrency }]) sale.Debt.CreditAll();
        if (sale.Debt.IsPaid) then?.Invoke();
        else GiftUnpackerPopup.Show(sale.Debt, then, picture == null ? "" : GiftBoxSpriteContainer.FindBySprite(Run.Current.Get<Pictures>().Of(picture)).Key);
    }
}
