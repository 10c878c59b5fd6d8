namespace Wemble.Shop;

/// <summary>
/// Opens the payment page in the browser, and waits for the link that brings the player back. Anybody can write such a link, so it proves
/// nothing: the request that consumes the payment shows whether the player has paid.
/// </summary>
/// <param name="uuid">Gets the player's id. It is called at each purchase, because new players have no id yet when the game starts.</param>
sealed class ZarinPalPaymentPurchaseHandler(ZarinPalPaymentConfig config, Func<string> uuid) : IPurchaseHandler
{
    const string ErrorQuery = "?hasError=true";

    /// <summary>When the game's window gets the focus, the link must follow within this time.</summary>
    static readonly TimeSpan linkDelay = TimeSpan.FromMilliseconds(1500);

    static readonly TimeSpan consumeTimeout = TimeSpan.FromSeconds(20);

    readonly Run run = Run.Current;

    /// <summary>Set while the player is in the browser. The result is true if a link with a query brought the player back.</summary>
    TaskCompletionSource<bool>? returnFromBrowser;

    /// <summary>Whether the link that brought the player back says that they didn't pay.</summary>
    bool linkSaysError;

    public void RegisterListeners()
    {
        run.Get<DeepLinkUtility>().onDeepLinkRecived += OnDeepLinkActivated;
        run.Get<DeepLinkUtility>().FocusChanged += OnApplicationFocused;
    }

    public void UnRegisterListeners()
    {
        run.Get<DeepLinkUtility>().onDeepLinkRecived -= OnDeepLinkActivated;
        run.Get<DeepLinkUtility>().FocusChanged -= OnApplicationFocused;
    }

    public string NewToken() => ZarinPalPaymentConfig.NewToken();

    public async Task<PurchaseResult> PurchaseInternal(Order order)
    {
        string returnLink = config.ReturnLink();
        string successLink = $"{returnLink}?";  // OnDeepLinkActivated recognises links from the payment page by the question mark
        string errorLink = $"${returnLink}{ErrorQuery}";  // the payment service expects the dollar sign
        string page = config.PaymentPage(successLink, errorLink, config.skuPrefix + order.Model.ProductId, uuid(), order.Token);
        if (!ZarinPalPaymentConfig.Open(page, OnNoBrowser)) return new(PaymentStatus.Unknown);

        var waitingDialog = MainContainer.PopupManager?.ShowDialog<BrowserWaitPopup>(BrowserWaitPopup.Path, playWithSound: false);
        returnFromBrowser = new();
        bool hasPaymentLink = await returnFromBrowser.Task;  // also true for the error link: linkSaysError tells which one it was
        returnFromBrowser = null;
        if (waitingDialog is { IsGone: false }) MainContainer.PopupManager!.RemoveDialog(waitingDialog);
        run.Note(hasPaymentLink ? "Purchase Success" : "Purchase Failed");  // "Success" only means that a link came back
        if (!hasPaymentLink) return new(PaymentStatus.Unknown);  // the player came back without a link from the payment page

        var result = await AskAbout(order);
        if (result.Status == PaymentStatus.Consumed) return result;  // the player has paid, and AskAbout has consumed the payment
        if (linkSaysError) return new(PaymentStatus.Unpaid) { Error = PaymentProcessError.UserCancelled };
        // The link says that the player has paid. The payment service may only need more time to notice it.
        return new(PaymentStatus.Unknown) { Error = PaymentProcessError.ConsumeFailed };
    }

    void OnDeepLinkActivated(string url)
    {
        bool hasQuery = url.Contains('?');  // only links from the payment page have one
        bool saysError = url.Contains(ErrorQuery, StringComparison.Ordinal);
        bool isWaiting = returnFromBrowser is { Task.IsCompleted: false };
        if (isWaiting)
        {
            linkSaysError = saysError;
            returnFromBrowser!.SetResult(hasQuery);
        }
        else if (hasQuery && !saysError)
        {
            // The player has paid on a page for which no purchase is waiting any more. The journal has this order as unpaid. The link
            // doesn't say which order it is, so all unpaid orders get their full lifetime again.
            run.Get<OrderJournal>().RestartUnpaidOrders(PaymentMethods.ZarinPal);
        }
    }

    void OnNoBrowser() => returnFromBrowser?.TrySetResult(false);

    void OnApplicationFocused(bool focused)
    {
        if (returnFromBrowser == null) return;
        run.Note($"Application Focused={focused}");
        if (focused) run.Watch(GiveUpSoon(returnFromBrowser), "waiting for the return link");
    }

    /// <summary>Ends the purchase if the player has come back without a link.</summary>
    async Task GiveUpSoon(TaskCompletionSource<bool> purchase)
    {
        await Task.Delay(linkDelay, run.Clock);
        if (purchase.Task.IsCompleted) return;
        run.Note("Cancel Purchase After Certain Amount Of Time");
        purchase.TrySetResult(false);
    }

    public async Task<PaymentStatus> ConsumeInternal(Order order) => (await AskAbout(order)).Status;

    /// <summary>The service can only be asked by consuming the payment.</summary>
    public async Task<PurchaseResult> AskAbout(Order order)
    {
        var status = await config.Consume(order.Token, consumeTimeout, order.Model.ProductId);
        return new(status == PaymentStatus.Paid ? PaymentStatus.Consumed : status);
    }
}
