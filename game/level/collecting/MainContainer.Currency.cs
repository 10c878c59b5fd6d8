using Wemble.Level;

namespace Wemble.Foundation;

public static partial class MainContainer
{
    public static CurrencyInfoModel CurrencyInfoModel => Shared<Main>.GetOrCreate<CurrencyInfoModel>();
    public static CurrencyCollectionModel CurrencyCollectionModel => Shared<Main>.GetOrCreate<CurrencyCollectionModel>();
}
