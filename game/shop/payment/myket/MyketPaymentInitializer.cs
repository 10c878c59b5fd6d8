namespace Wemble.Shop;

/// <summary>Connects to the store Myket.</summary>
sealed class MyketPaymentInitializer(IMyketBilling billing, string publicKey) : IInitializer
{
    readonly PendingReply<InitializationResult> reply = new(billing);
    bool isSupported;

    public void RegisterListeners()
    {
        billing.BillingSupported += OnSupported;
        billing.BillingNotSupported += OnNotSupported;
    }

    public void UnRegisterListeners()
    {
        billing.BillingSupported -= OnSupported;
        billing.BillingNotSupported -= OnNotSupported;
    }

    public bool IsInitialized() => isSupported;

    public Task<InitializationResult> InitializeInternal()
    {
        Run.Current.Note("Myket Init Called");
        return reply.WaitFor(() => billing.Init(publicKey), resultIfSilent: new(false, "No answer."));
    }

    void OnSupported()
    {
        Run.Current.Note("Myket Supported Called");
        isSupported = true;
        reply.SetReply(new(true));
    }

    void OnNotSupported(string error)
    {
        Run.Current.Note($"Myket Not Supported CalledErr= {error}");
        reply.SetReply(new(false, error));
    }
}
