using Wemble.Level;

namespace Wemble.Foundation;

public static partial class MainContainer
{
    public static CurrencyInfoModel CurrencyInfoModel => Shared<Main>.GetOrMake<CurrencyInfoModel>();
    public static CurrencyCollectionModel CurrencyCollectionModel => Shared<Main>.GetOrMake<CurrencyCollectionModel>();
}
