namespace Wemble.Stage;

static class MapActs
{
    /// <summary><c>stage act dialog NAME</c> opens a dialog by its name, with sample content if it needs any.</summary>
    [Act("dialog", Samples = [])]
    static void ShowDialog(Run run, Options options)
    {
        Acts.OpenMap(run);
        SampleDialogs.Show(run, options.Words[^1]);
    }

    /// <summary>The caption that announces a new day of the story. It fades in, stays for a moment and fades out.</summary>
    [Act("caption", OpensDialog = false)]
    static void Caption(Run run)
    {
        Acts.OpenMap(run);
        var caption = run.Root.FindBelow<Ui.DayController>()!;
        caption.ShowWithAnimation("Wemble");
        caption.Object.Later(1.2, () => caption.HideAnimation(seconds: .5));
    }
}
