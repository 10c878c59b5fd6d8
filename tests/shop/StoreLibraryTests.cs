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
    public void AnotherLibrarySellsAtItsStoreAlsoWhenItIsSilentForLong(PaymentMethods method)
    {
        using var game = new PayingGame(method);
        var library = new OwnLibrary(game.World);
        var libraries = game.Run.Get<StoreSdks>();
        (libraries.Myket, libraries.Hillapay, libraries.Bazaar) = (library, library, library);
        MainContainer.PurchaseHandler!.Dispose();
        MainContainer.PurchaseHandler = new([game.Gateway()]);
        game.Run.Step();
        game.Buy();
        game.Rest();
        library.IsSilent = true;
        game.Buy();
        game.Rest();
        Assert.True(game.Outcomes is [Sale, PurchaseError.PurchaseFailed]);
        library.IsSilent = false;
        Assert.Null(game.Mistake());
        Assert.Equal(2, game.Granted);
    }
}
