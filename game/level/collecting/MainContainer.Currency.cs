using Wemble.Inventory;
using Wemble.Level;
using Wemble.LiveOps;
using Wemble.Shop;
using Wemble.Ui;

namespace Wemble.Foundation;

public static partial class MainContainer
{
    public static CurrencyInfoModel CurrencyInfoModel => Shared<Main>.GetOrMake<CurrencyInfoModel>();
    public static CurrencyCollectionModel CurrencyCollectionModel => Shared<Main>.GetOrMake<CurrencyCollectionModel>();
}
