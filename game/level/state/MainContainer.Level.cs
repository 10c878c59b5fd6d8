using Wemble.Level;

namespace Wemble.Foundation;

public static partial class MainContainer
{
    public static CurrentLevelStateModel CurrentLevelStateModel => Shared<Main>.GetOrCreate<CurrentLevelStateModel>();
    public static LastLevelStateModel LastLevelStateModel => Shared<Main>.GetOrCreate<LastLevelStateModel>();
}
