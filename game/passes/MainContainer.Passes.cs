using Wemble.Passes;

namespace Wemble.Foundation;

public static partial class MainContainer
{
    public static SeasonPassContainer SeasonPassContainer => Run.Current.Get<SeasonPassContainer>();
    public static MiniSeasonPassContainer MiniSeasonPassContainer => Run.Current.Get<MiniSeasonPassContainer>();
}
