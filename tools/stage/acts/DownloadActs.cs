using Wemble.Meta;
using Wemble.Online;

namespace Wemble.Stage;

static class DownloadActs
{
    /// <summary>
    /// The splash screen for a player on day 4 of the story, who must download this day. The game asks first. <c>--forced</c>: it downloads
    /// without asking. <c>--fails</c>: the file server can't be reached. <c>--speed N</c>: the download's bytes per second.
    /// </summary>
    [Act("download", OpensDialog = false)]
    static void Download(Run run, Options options)
    {
        OfflineContentReferenceContainer.Current.HideDaysAfter(3);  // so that day 4 must be downloaded

        // Moves the story to the end of day 3, and then on to day 4.
        var story = run.Get<MetaDataRepository>();
        var lastTaskOfDay3 = story.FindDayModel(3)!.Tasks[^1];
        StoryRehearsal.SetDataBase(lastTaskOfDay3.Id);
        story.SaveDay(4);

        // If the player has downloaded all earlier days, the game asks first. If one is missing, the game downloads without asking.
        bool hasEarlierDays = !options.Has("forced");
        if (hasEarlierDays) MarkFirstDaysAsDownloaded(run);

        run.World().Faults.Add(new("/packs/files")
        {
            IsUnreachable = options.Has("fails"),
            BytesPerSecond = options.Int("speed", 100_000),
        });
        run.Scenes.Open("Splash");
    }

    /// <summary>The files of the first three days come with the game, so this only records that the player has them.</summary>
    static void MarkFirstDaysAsDownloaded(Run run)
    {
        foreach (int day in (int[])[1, 2, 3])
        {
            var download = run.Get<DownloadableAssetDownloader>().Download(DayAssetRepository.LabelOf(day));
            run.Watch(download, "a day");
        }
    }

    /// <summary>The player's next level has to be downloaded first, and the server can't be reached.</summary>
    [Act("wait-for-level")]
    static void WaitForLevel(Run run)
    {
        run.World().Faults.Add(new("/levels") { IsUnreachable = true });
        ABTestRepository.ForceLevelConfigs.Save($$"""{"fdl":[{{MainContainer.MetaInventory.LastLevel}}]}""");
        Acts.OpenMap(run);
        MetaContainer.MetaGameController!.CloseAllDialogAndShowLevelStart();
    }
}
