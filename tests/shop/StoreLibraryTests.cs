using Wemble.Shop;
using Wemble.Stage;
using static Wemble.Shop.PaymentMethods;

namespace Wemble.Tests.Shop;

public sealed class StoreLibraryTests
{
    [Theory]
    [InlineData(Myket)]
    [InlineData(Hilla)]
    [InlineData(CafeBazaarBilling)]
    public void PurchaseThroughAReplacedLibraryWorksEvenIfItAnswersLate(PaymentMethods method)
    {
        MoodyStore[] stores = [];
        using var game = new PayingGame(method, onStarted: run =>
        {
            var (world, chance) = (run.World(), new Random(1));
            var myket = new MoodyMyket(world, chance, canAskAboutOrders: false);
            var hillapay = new MoodyHillapay(world, chance, canAskAboutOrders: false);
            var bazaar = new MoodyBazaar(world, chance, canAskAboutOrders: false);
            foreach (var store in stores = [myket, hillapay, bazaar]) store.IsCalm = true;
            var libraries = run.Get<StoreSdks>();
            (libraries.Myket, libraries.Hillapay, libraries.Bazaar) = (myket, hillapay, bazaar);
        });
        foreach (int seconds in (int[])[1, 40])
        {
            game.Buy();
            game.Run.Play(seconds);
            var asking = stores.Single(store => store.Windows.Count > 0);
            asking.Answer(asking.Windows[0], pays: true);
            game.Run.Play(2);
            game.PlayUntilShopIsIdle();
        }
        Assert.True(game.Outcomes is [Sale, PurchaseError.PurchaseFailed]);
        Assert.Null(game.FindMistake());
        Assert.Equal(2, game.GrantedCount);
    }
}
