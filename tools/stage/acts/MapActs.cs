namespace Wemble.Stage;

static class MapActs
{
    [Act("dialog", Samples = [])]
    static void ShowDialog(Run run, Options options)
    {
        Acts.OpenMap(run);
        SampleDialogs.Show(run, options.Words[^1]);
    }

    /// <summary>It comes, rests for a second and goes.</summary>
    [Act("caption", OpensDialog = false)]
    static void Caption(Run run)
    {
        Acts.OpenMap(run);
        var dark = run.Root.FindBelow<Ui.DayController>()!;
        dark.ShowWithAnimation("Wemble");
        dark.Object.Later(1.2, () => dark.HideAnimation(seconds: .5));
    }
}
