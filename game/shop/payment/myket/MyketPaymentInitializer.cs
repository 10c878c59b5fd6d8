namespace Wemble.Shop;

sealed class MyketPaymentInitializer(IMyketBilling billing, string publicKey) : IInitializer
{
    readonly Pending<InitializationResult> pending = new(billing);
    bool isSupported;

    public void RegisterListeners()
    {
        billing.BillingSupported += Supported;
        billing.BillingNotSupported += NotSupported;
    }

    public void UnRegisterListeners()
    {
        billing.BillingSupported -= Supported;
        billing.BillingNotSupported -= NotSupported;
    }

    public bool IsInitialized() => isSupported;

    public Task<InitializationResult> InitializeInternal()
    {
        Run.Current.Note("Myket Init Called");
        return pending.For(() => billing.Init(publicKey), new(false, "No answer."));
    }

    void Supported()
    {
        Run.Current.Note("Myket Supported Called");
        isSupported = true;
        pending.Answer(new(true));
    }

    void NotSupported(string error)
    {
        Run.Current.Note($"Myket Not Supported CalledErr= {error}");
        pending.Answer(new(false, error));
    }
}
