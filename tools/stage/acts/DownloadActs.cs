using Wemble.Meta;
using Wemble.Online;

namespace Wemble.Stage;

static class DownloadActs
{
    /// <summary>The splash on day 4 with three days built in. With --forced the record lacks the earlier days; --fails; --speed BYTES.</summary>
    [Act("download", OpensDialog = false)]
    static void Download(Run run, Options options)
    {
        OfflineContentReferenceContainer.Current.ShipOnly(3);
        StoryRehearsal.SetDataBase(run.Get<MetaDataRepository>().FindDayModel(3)!.Tasks[^1].Id);
        run.Get<MetaDataRepository>().SaveDay(4);
        if (!options.Has("forced"))
            foreach (int day in (int[])[1, 2, 3]) run.Watch(run.Get<DownloadableAssetDownloader>().Download(DayAssetRepository.LabelOf(day)), "a day");
        run.World().Faults.Add(new("/packs/files") { IsUnreachable = options.Has("fails"), BytesPerSecond = options.Int("speed", 100_000) });
        run.Scenes.Open("Splash");
    }

    [Act("wait-for-level")]
    static void WaitForLevel(Run run)
    {
        run.World().Faults.Add(new("/levels") { IsUnreachable = true });
        ABTestRepository.ForceLevelConfigs.Save($$"""{"fdl":[{{MainContainer.MetaInventory.LastLevel}}]}""");
        Acts.OpenMap(run);
        MetaContainer.MetaGameController!.CloseAllDialogAndShowLevelStart();
    }
}
