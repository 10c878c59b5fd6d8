namespace Wemble.Shop;

/// <summary>
/// Pays through ZarinPal: opens its payment page in the browser, and waits for the link that brings the player back. Anybody can write such
/// a link, so it proves nothing: the request that consumes the payment shows whether the player has paid.
/// </summary>
/// <param name="uuid">Gets the player's id. It is called at each purchase, because new players have no id yet when the game starts.</param>
sealed class ZarinPalPaymentPurchaseHandler(ZarinPalPaymentConfig config, Func<string> uuid) : IPurchaseHandler
{
    /// <summary>What the payment page says in its link back to the game. None if the player has come back without such a link.</summary>
    enum PageResult { None, Success, Error }

    const string ErrorQuery = "?hasError=true";

    /// <summary>When the game's window gets the focus, the link must follow within this time.</summary>
    static readonly TimeSpan linkDelay = TimeSpan.FromMilliseconds(1500);

    static readonly TimeSpan consumeTimeout = TimeSpan.FromSeconds(20);

    readonly Run run = Run.Current;

    /// <summary>Set while the player is in the browser.</summary>
    TaskCompletionSource<PageResult>? returnFromBrowser;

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
        string errorLink = $"${returnLink}{ErrorQuery}";  // the payment service expects a dollar sign before this link
        string page = config.PaymentPage(successLink, errorLink, config.skuPrefix + order.Model.ProductId, uuid(), order.Token);

        // The system sometimes reports only after some seconds that no browser has opened. OnNoBrowser is called then.
        if (!ZarinPalPaymentConfig.Open(page, OnNoBrowser)) return new(PaymentStatus.Unknown);

        var waitingDialog = MainContainer.PopupManager?.ShowDialog<BrowserWaitPopup>(BrowserWaitPopup.Path, playWithSound: false);
        returnFromBrowser = new();
        var pageResult = await returnFromBrowser.Task;  // until the player comes back, or OnNoBrowser is called
        returnFromBrowser = null;
        if (waitingDialog is { IsGone: false }) MainContainer.PopupManager!.RemoveDialog(waitingDialog);
        if (pageResult == PageResult.None)  // no browser has opened, or the player has come back without the payment page's link
        {
            run.Note("Purchase Failed");
            return new(PaymentStatus.Unknown);  // the order stays open, and the game asks the payment service about it later
        }
        run.Note("Purchase Success");  // this only means that the payment page has sent the player back

        // The link proves nothing, so ask the payment service. If the player has paid, this also consumes the payment.
        var result = await AskAbout(order);
        if (result.Status == PaymentStatus.Consumed) return result;
        if (pageResult == PageResult.Error) return new(PaymentStatus.Unpaid) { Error = PaymentProcessError.UserCancelled };
        return new(PaymentStatus.Unknown) { Error = PaymentProcessError.ConsumeFailed };  // the service may need more time
    }

    void OnDeepLinkActivated(string url)
    {
        var pageResult = PageResult.None;
        if (url.Contains(ErrorQuery, StringComparison.Ordinal)) pageResult = PageResult.Error;
        else if (url.Contains('?')) pageResult = PageResult.Success;  // only links from the payment page have a question mark

        bool isWaiting = returnFromBrowser is { Task.IsCompleted: false };
        if (isWaiting) returnFromBrowser!.SetResult(pageResult);
        else if (pageResult == PageResult.Success)
        {
            // The player may have paid after the game stopped waiting. The link doesn't say for which order.
            run.Get<OrderJournal>().MarkUnpaidOrdersAsMaybePaid(PaymentMethods.ZarinPal);
        }
    }

    void OnNoBrowser() => returnFromBrowser?.TrySetResult(PageResult.None);

    void OnApplicationFocused(bool focused)
    {
        if (returnFromBrowser == null) return;
        run.Note($"Application Focused={focused}");
        if (focused) run.Watch(GiveUpSoon(returnFromBrowser), "waiting for the return link");
    }

    /// <summary>Ends the purchase if the player has come back without a link.</summary>
    async Task GiveUpSoon(TaskCompletionSource<PageResult> purchase)
    {
        await Task.Delay(linkDelay, run.Clock);
        if (purchase.Task.IsCompleted) return;
        run.Note("Cancel Purchase After Certain Amount Of Time");
        purchase.TrySetResult(PageResult.None);
    }

    public async Task<PaymentStatus> ConsumeInternal(Order order) => (await AskAbout(order)).Status;

    /// <summary>The service can only be asked by consuming the payment.</summary>
    public async Task<PurchaseResult> AskAbout(Order order)
    {
        var statusBefore = await config.Consume(order.Token, consumeTimeout, order.Model.ProductId);
        return new(statusBefore == PaymentStatus.Paid ? PaymentStatus.Consumed : statusBefore);
    }
}
