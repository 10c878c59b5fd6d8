using Wemble.Events;
using Wemble.LiveOps;
using Wemble.Map;
using Wemble.Meta;

namespace Wemble.Stage;

static class FairActs
{
    /// <summary>A fair that has been introduced, with all its lessons seen.</summary>
    public static void SwitchOn(Run run, int blossoms = 96, double daysAgo = 0)
    {
        MainContainer.MetaInventory.LastLevel = Math.Max(44, MainContainer.MetaInventory.LastLevel);
        StoryRehearsal.StartAt(StoryRehearsal.TheEnd);
        var fair = DecorationEventContainer.Current;
        fair.DecorationEventConfig.decorationEventActivationConfig.isActive = true;
        fair.Prefs.IsActive = fair.Prefs.IsStartingTaskShown = fair.Prefs.HasShownMainTutorial = fair.Prefs.HasShownCoreTutorial = true;
        (fair.Prefs.StartTime, fair.Prefs.FinishTime) = (run.Clock.Now.AddDays(-daysAgo), run.Clock.Now.AddDays(14 - daysAgo));
        CurrencyCollectionPref.CurrencyCollectedPoint = blossoms;
    }

    /// <summary>With <c>--placed</c> decorations and <c>--blossoms</c>. Then "card 3", "tick", or "see all".</summary>
    [Act("fair")]
    static void Stall(Run run, Options options)
    {
        SwitchOn(run, options.Int("blossoms", 96), daysAgo: 5.5);
        var has = DecorationEventContainer.Current.Prefs;
        while (has.CollectedMapItemCount < options.Int("placed", 2)) has.SetItemPlacedIndex(has.CollectedMapItemCount++);
        Acts.OpenMap(run);
        DecorationEventMainPopup.Show();
    }

    /// <summary>Its opening scene, and the lessons after it.</summary>
    [Act("fair-opens", OpensDialog = false)]
    static void Opens(Run run)
    {
        SwitchOn(run, blossoms: 0);
        var has = DecorationEventContainer.Current.Prefs;
        has.IsStartingTaskShown = has.HasShownMainTutorial = false;
        Acts.OpenMap(run);
        Watch(run, () => has.IsStartingTaskShown);
    }

    /// <summary>Clicks through a scene.</summary>
    public static void Watch(Run run, Func<bool> isOver)
    {
        var spectator = new DevTools.Spectator(run) { Reads = false };
        for (int frame = 0; frame < 60 * 60 && !isOver(); frame++)
        {
            spectator.Attend();
            run.Play(1 / 60.0);
        }
    }

    [Act("fair-level", OpensDialog = false, Samples = ["--level 45"])]
    static void InALevel(Run run)
    {
        SwitchOn(run);
        var fair = DecorationEventContainer.Current;
        fair.Prefs.HasShownCoreTutorial = false;
        fair.Check();
        fair.DecorationEventConfig.decorationEventCurrencyConfig.SetDrops(DifficultyUi.Normal);
        Acts.OpenLevel(run);
    }

    [Act("fair-info")]
    static void Info(Run run)
    {
        SwitchOn(run);
        Acts.OpenMap(run);
        DecorationEventInfoPopup.Show();
    }

    [Act("fair-progress")]
    static void Progress(Run run)
    {
        SwitchOn(run);
        Acts.OpenMap(run);
        DecorationEventContainer.Current.Prefs.CollectedMapItemCount = 3;
        MainContainer.PopupManager.ShowDialog<DecorationEventProgressPopup>(DecorationEventProgressPopup.Path);
    }

    [Act("fair-offer")]
    static void Offer(Run run)
    {
        SwitchOn(run, blossoms: 20, daysAgo: 4.3);
        Till.Open();
        Acts.OpenMap(run);
        MainContainer.PopupManager.ShowDialog<DecorationEventSpecialOfferPopup>(DecorationEventSpecialOfferPopup.Path);
    }

    /// <summary>With <c>--taken</c> cards gone. Then "take" or "buy".</summary>
    [Act("treasure", Samples = ["", "--taken 9", "--taken 14"])]
    static void Treasure(Run run, Options options)
    {
        MainContainer.MetaInventory.LastLevel = 51;
        Till.Open();
        Acts.OpenMap(run);
        EndlessTreasurePrefs.TreasureIndex = options.Int("taken", 1);
        MainContainer.PopupManager.ShowDialog<EndlessTreasurePopup>(EndlessTreasurePopup.Path);
    }

    /// <summary><c>--code 1</c>: with the gift code in place of coins.</summary>
    [Act("letter", Samples = ["", "--code 1"])]
    static void Letter(Run run, Options options)
    {
        Acts.OpenMap(run);
        DynamicLetterContainer.Current.Event.Data = new()
        {
            EventId = 1, CoinAmount = 100, RewardType = options.Int("code", 0) > 0 ? RewardType.GifCode : RewardType.Coin,
            Title = LocalizationTerms.Meta.Popup.Letter.Bakery.Title, TextContent = LocalizationTerms.Meta.Popup.Letter.Bakery.Text,
        };
        MainContainer.PopupManager.ShowDialog<DynamicLetterPopup>(DynamicLetterPopup.Path);
    }

    /// <summary>Give <c>--now</c> a day of a fair's first week.</summary>
    [Act("festive-splash", OpensDialog = false, Samples = ["--now 2027-02-06T12:00"])]
    static void Splash(Run run) => run.Scenes.Open("Splash");

    /// <summary>On the story's <c>--day</c>; <c>--tapped</c>: the moment after a tap on it.</summary>
    [Act("billboard", OpensDialog = false)]
    static void Billboard(Run run, Options options)
    {
        StoryRehearsal.StartAt(StoryRehearsal.TaskAt(options.Int("day", 5), 3)!.Id);
        Acts.OpenMap(run);
        run.Get<BillBoardContainer>().Event.LiveOpsStatus = LiveOpsStatus.Active;
        MetaContainer.MapCameraController!.SetPosition(MapSpace.ToWorld(-9, 2), 0);
        if (!options.Has("tapped")) return;
        run.Play(1);
        new Hand(run).TryTap(MapServices.Current.Stage.Root!.FindAllBelow<DepthSortedBlock>().Single(thing => thing.Object.Name == "iso-billboard-bakery").Object.FindBelow<TapArea>()!);
    }
}
