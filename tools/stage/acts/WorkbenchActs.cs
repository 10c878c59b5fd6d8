using Wemble.DevTools;

namespace Wemble.Stage;

static class WorkbenchActs
{
    /// <summary>
    /// The developers' panel, in which developers change values of the running game. It opens on the map, or with <c>--playing</c> in a
    /// level. <c>--search TEXT</c> is typed into its search field.
    /// </summary>
    [Act("workbench", OpensDialog = false, Samples = ["", "--playing --search set"])]
    static void Panel(Run run, Options options)
    {
        PanelSwitch.SetUp(run, isForDevelopers: true);
        if (options.Has("playing")) Acts.OpenLevel(run);
        else Acts.OpenMap(run);
        var hand = new Hand(run);
        hand.Key(EditKey.F12);  // opens the panel
        run.Play(.1);
        hand.Type(options.Text("search", ""));
    }
}
