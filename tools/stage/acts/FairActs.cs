using Wemble.Events;
using Wemble.LiveOps;
using Wemble.Map;
using Wemble.Meta;

namespace Wemble.Stage;

/// <summary>
/// Acts for the fair, which the code calls decoration event: the player collects blossoms and buys decorations with them. Also acts for the
/// small events of the town's shops: the letter, the billboard and the festive splash screen.
/// </summary>
static class FairActs
{
    const int FirstLevelWithFairs = 44;

    /// <summary>Starts a fair. The player has seen its opening scene and its tutorials.</summary>
    /// <param name="blossoms">How many blossoms, the fair's currency, the player has.</param>
    /// <param name="daysAgo">How many days ago the fair began. It lasts 14 days.</param>
    public static void StartFair(Run run, int blossoms = 96, double daysAgo = 0)
    {
        MainContainer.MetaInventory.LastLevel = Math.Max(FirstLevelWithFairs, MainContainer.MetaInventory.LastLevel);
        StoryRehearsal.StartAt(StoryRehearsal.TheEnd);  // fairs only open for players who have come far enough in the story
        var fair = DecorationEventContainer.Current;
        fair.DecorationEventConfig.decorationEventActivationConfig.isActive = true;
        fair.Prefs.HasShownCoreTutorial = true;
        fair.Prefs.HasShownMainTutorial = true;
        fair.Prefs.IsStartingTaskShown = true;
        fair.Prefs.IsActive = true;
        var now = run.Clock.Now;
        fair.Prefs.StartTime = now.AddDays(-daysAgo);
        fair.Prefs.FinishTime = now.AddDays(14 - daysAgo);
        CurrencyCollectionPref.CurrencyCollectedPoint = blossoms;
    }

    /// <summary>
    /// The fair's dialog for a player who has <c>--blossoms N</c> and has already placed <c>--placed N</c> decorations. Its buttons are for
    /// example "card 3", "tick" and "see all".
    /// </summary>
    [Act("fair")]
    static void MainDialog(Run run, Options options)
    {
        StartFair(run, options.Int("blossoms", 96), daysAgo: 5.5);  // any time during the fair
        var progress = DecorationEventContainer.Current.Prefs;
        while (progress.CollectedMapItemCount < options.Int("placed", 2))
        {
            int item = progress.CollectedMapItemCount;
            progress.CollectedMapItemCount++;
            progress.SetItemPlacedIndex(item);
        }
        Acts.OpenMap(run);
        DecorationEventMainPopup.Show();
    }

    /// <summary>Plays the fair's opening scene to its end. The game then opens the fair's tutorial.</summary>
    [Act("fair-opens", OpensDialog = false)]
    static void Opens(Run run)
    {
        StartFair(run, blossoms: 0);
        var progress = DecorationEventContainer.Current.Prefs;
        progress.HasShownMainTutorial = false;
        progress.IsStartingTaskShown = false;
        Acts.OpenMap(run);
        ClickThroughSceneUntil(run, () => progress.IsStartingTaskShown);  // the game sets this at the end of the scene
    }

    /// <summary>Clicks through a scene of the story until the condition is true, for at most a minute.</summary>
    public static void ClickThroughSceneUntil(Run run, Func<bool> isDone)
    {
        var spectator = new DevTools.Spectator(run) { TakesTimeToRead = false };
        for (int frame = 0; frame < 60 * 60 && !isDone(); frame++)
        {
            spectator.AnswerIfReady();
            run.Play(1 / 60.0);
        }
    }

    /// <summary>A level with blossoms on its tiles, and the tutorial that explains them.</summary>
    [Act("fair-level", OpensDialog = false, Samples = ["--level 45"])]
    static void InALevel(Run run)
    {
        StartFair(run);
        var fair = DecorationEventContainer.Current;
        fair.Prefs.HasShownCoreTutorial = false;
        fair.OpenOrClose();  // the map does this when it opens
        fair.DecorationEventConfig.decorationEventCurrencyConfig.SetDrops(DifficultyUi.Normal);  // the dialog before a level does this
        Acts.OpenLevel(run);
    }

    [Act("fair-info")]
    static void Info(Run run)
    {
        StartFair(run);
        Acts.OpenMap(run);
        DecorationEventInfoPopup.Show();
    }

    [Act("fair-progress")]
    static void Progress(Run run)
    {
        StartFair(run);
        Acts.OpenMap(run);
        DecorationEventContainer.Current.Prefs.CollectedMapItemCount = 3;
        MainContainer.PopupManager.ShowDialog<DecorationEventProgressPopup>(DecorationEventProgressPopup.Path);
    }

    [Act("fair-offer")]
    static void Offer(Run run)
    {
        StartFair(run, blossoms: 20, daysAgo: 4.3);
        Till.Open();  // each purchase is now paid at once
        Acts.OpenMap(run);
        MainContainer.PopupManager.ShowDialog<DecorationEventSpecialOfferPopup>(DecorationEventSpecialOfferPopup.Path);
    }

    /// <summary>A letter with coins. <c>--code 1</c>: with a gift code instead.</summary>
    [Act("letter", Samples = ["", "--code 1"])]
    static void Letter(Run run, Options options)
    {
        Acts.OpenMap(run);
        bool hasGiftCode = options.Int("code", 0) > 0;
        DynamicLetterContainer.Current.Event.Data = new()
        {
            EventId = 1,
            CoinAmount = 100,
            RewardType = hasGiftCode ? RewardType.GifCode : RewardType.Coin,
            Title = LocalizationTerms.Meta.Popup.Letter.Bakery.Title,
            TextContent = LocalizationTerms.Meta.Popup.Letter.Bakery.Text,
        };
        MainContainer.PopupManager.ShowDialog<DynamicLetterPopup>(DynamicLetterPopup.Path);
    }

    /// <summary>The festive splash screen, which appears in the first week of a fair: choose such a day with <c>--now</c>.</summary>
    [Act("festive-splash", OpensDialog = false, Samples = ["--now 2027-02-06T12:00"])]
    static void Splash(Run run)
    {
        run.Scenes.Open("Splash");
        run.Play(2);  // the festive picture comes first, and then the play button
    }

    /// <summary>
    /// The billboard on the map, on day <c>--day N</c> of the story. <c>--tapped</c>: the player has just tapped the bakery's billboard.
    /// </summary>
    [Act("billboard", OpensDialog = false)]
    static void Billboard(Run run, Options options)
    {
        // Any task of the day but the first, which would play by itself when the map opens.
        StoryRehearsal.StartAt(StoryRehearsal.TaskAt(options.Int("day", 5), taskNumber: 3)!.Id);
        Acts.OpenMap(run);
        run.Get<BillBoardContainer>().Event.LiveOpsStatus = LiveOpsStatus.Active;
        MetaContainer.MapCameraController!.SetPosition(MapSpace.ToWorld(-9, 2));  // near the billboard
        if (!options.Has("tapped")) return;
        run.Play(1);
        var mapObjects = MapServices.Current.Stage.Root!.FindAllBelow<DepthSortedBlock>();
        var billboard = mapObjects.Single(mapObject => mapObject.Object.Name == "iso-billboard-bakery");
        new Hand(run).TryTap(billboard.Object.FindBelow<TapArea>()!);
    }
}
