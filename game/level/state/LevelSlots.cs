using Wemble.Level;

namespace Wemble.Foundation;

public static partial class MainContainer
{
    public static CurrentLevelStateModel CurrentLevelStateModel => Shared<Main>.GetOrMake<CurrentLevelStateModel>();
    public static LastLevelStateModel LastLevelStateModel => Shared<Main>.GetOrMake<LastLevelStateModel>();
}
