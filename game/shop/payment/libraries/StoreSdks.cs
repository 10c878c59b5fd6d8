namespace Wemble.Shop;

/// <summary>
/// The libraries of the stores. By default they are stand-ins. A build for a real store must set its library here before it calls
/// <c>Game.Prepare</c>. If the library calls back on another thread, pass the call through <see cref="Run.Post"/>.
/// </summary>
public sealed class StoreSdks(Run run)
{
    TestStore TestStore => run.Get<TestStore>();

    public IMyketBilling Myket { get => field ??= new MyketStandIn(TestStore); set; }
    public IHillapaySdk Hillapay { get => field ??= new HillapayStandIn(TestStore); set; }
    public IBazaarClient Bazaar { get => field ??= new BazaarStandIn(TestStore); set; }
}
