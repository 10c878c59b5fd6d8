namespace Wemble.Shop;

/// <summary>
/// The stores' own libraries. Each is a stand-in until a build puts the real one here, before the game is prepared. What a library
/// tells on another thread goes through <see cref="Run.Post"/> first.
/// </summary>
public sealed class StoreSdks(Run run)
{
    TestStore Test => run.Get<TestStore>();

    public IMyketBilling Myket { get => field ??= new MyketBilling(Test); set; }
    public IHillapaySdk Hillapay { get => field ??= new HillapaySdk(Test); set; }
    public IBazaarClient Bazaar { get => field ??= new BazaarClient(Test); set; }
}
