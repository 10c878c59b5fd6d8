using Wemble.Foundation;
using Wemble.Host;

namespace Wemble.Stage;

static class MapActs
{
    [Act("dialog")]
    static void ShowDialog(Run run, Options options)
    {
        Acts.OpenMap(run);
        SampleDialogs.Show(run, options.Words[^1]);
    }

    [Act("star", OpensDialog = false)]
    static void WinStar(Run run, Options options)
    {
        MainContainer.MetaInventory.CurrentStar = options.Int("stars", 0);
        Acts.OpenMap(run);
        MainContainer.MetaInventory.CurrentStar++;
    }
}
