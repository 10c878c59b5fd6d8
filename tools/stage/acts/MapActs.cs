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
}
