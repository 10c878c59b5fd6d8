namespace Wemble.Shop;

/// <summary>Sends the player to the browser, and waits for the link that brings them back. The link proves nothing: the consume decides.</summary>
/// <param name="uuid">Asked at each purchase: a new player has none yet when the game starts.</param>
sealed class ZarinPalPaymentPurchaseHandler(ZarinPalPaymentConfig config, Func<string> uuid) : IPurchaseHandler
{
    const string ErrorQuery = "?hasError=true";

    static readonly TimeSpan linkFollowsWithin = TimeSpan.FromMilliseconds(1500), consumeAtMost = TimeSpan.FromSeconds(20);

    readonly Run run = Run.Current;
    TaskCompletionSource<bool>? returned;
    bool hasError;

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
        string back = config.ReturnLink();
        if (!ZarinPalPaymentConfig.Open(config.Link($"{back}?", $"${back}{ErrorQuery}", config.skuPrefix + order.Model.ProductId, uuid(), order.Token), OnNoBrowser)) return new(OrderState.Unknown);
        var waiting = MainContainer.PopupManager?.ShowDialog<BrowserWaitPopup>(BrowserWaitPopup.Path, playWithSound: false);
        returned = new();
        bool hasQuery = await returned.Task;
        returned = null;
        if (waiting is { IsGone: false }) MainContainer.PopupManager!.RemoveDialog(waiting);
        run.Note(hasQuery ? "Purchase Success" : "Purchase Failed");
        if (!hasQuery) return new(OrderState.Unknown);
        var word = await Ask(order);
        if (word.State == OrderState.Consumed) return word;
        // Without an error the page says that it was paid: its service may only be slow to hear of it.
        return hasError ? new(OrderState.Unpaid) { Error = PaymentProcessError.UserCancelled } : new(OrderState.Unknown) { Error = PaymentProcessError.ConsumeFailed };
    }

    void OnDeepLinkActivated(string url)
    {
        bool hasQuery = url.Contains('?'), saysError = url.Contains(ErrorQuery, StringComparison.Ordinal);
        if (returned is { Task.IsCompleted: false })
        {
            hasError = saysError;
            returned.SetResult(hasQuery);
        }
        else if (hasQuery && !saysError) run.Get<OrderJournal>().Doubt(PaymentMethods.ZarinPal);
    }

    void OnNoBrowser() => returned?.TrySetResult(false);

    void OnApplicationFocused(bool focused)
    {
        if (returned == null) return;
        run.Note($"Application Focused={focused}");
        if (focused) run.Watch(GiveUpSoon(returned), "waiting for the return link");
    }

    async Task GiveUpSoon(TaskCompletionSource<bool> purchase)
    {
        await Task.Delay(linkFollowsWithin, run.Clock);
        if (purchase.Task.IsCompleted) return;
        run.Note("Cancel Purchase After Certain Amount Of Time");
        purchase.TrySetResult(false);
    }

    public async Task<OrderState> ConsumeInternal(Order order) => (await Ask(order)).State;

    /// <summary>There is no other way to ask than to consume.</summary>
    public async Task<PurchaseResult> Ask(Order order) => new(await config.Consume(order.Token, consumeAtMost, order.Model.ProductId) is var state && state == OrderState.Paid ? OrderState.Consumed : state);
}
