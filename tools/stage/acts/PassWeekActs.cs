using Wemble.Meta;
using Wemble.Passes;
using Wemble.Ui;

namespace Wemble.Stage;

/// <summary>
/// Acts for the mini season pass (called Tea Week in the game) and the two progressive offers, which are chains of cards: the peacock and
/// the three packs.
/// </summary>
static class PassWeekActs
{
    static MiniSeasonPassContainer Pass => MainContainer.MiniSeasonPassContainer;

    static void Show(string path) => MainContainer.PopupManager.ShowDialog<BasePopup>(path);

    [SwitchOn]
    static void SwitchMiniPassOn(Run run)
    {
        Pass.IsCurrentlyActivated = !TranslationUtil.IsEnglish();  // English players never get this pass
        Pass.IsTutorialDone = true;
        Pass.MedalsTable = [new() { medalCount = 2 }];
        MainContainer.MetaInventory.Booster5ExtraMoves = 2;  // cards for extra moves, a gift of the season pass
    }

    /// <summary>
    /// Opens the map at this weekday and hour. The pass and the offers only start in a Persian game. An English game therefore starts in
    /// Persian and changes the language when the map is open.
    /// </summary>
    static void OpenMapOn(Run run, DayOfWeek day, int hour)
    {
        Acts.GoTo(run, day);
        run.Clock.Shift(TimeSpan.FromHours(hour) - run.Clock.Now.TimeOfDay);
        MainContainer.MetaInventory.LastLevel = 64;  // the pass and the offers only start for players who have reached a certain level
        bool isEnglish = TranslationUtil.IsEnglish();
        TranslationUtil.SetPersian();
        Acts.OpenMap(run);
        run.PlayUntil(() => !MetaContainer.MetaStateModel.IsMetaCurrentlyBusyWithStartUpTasks());
        MainContainer.PopupManager.RemoveAllDialogs();
        if (isEnglish) TranslationUtil.SetEnglish();
    }

    /// <summary>Opens the map on a Sunday, when the mini season pass runs.</summary>
    public static void OpenMapDuringMiniPass(Run run) => OpenMapOn(run, DayOfWeek.Sunday, 18);

    /// <summary>
    /// The mini season pass. <c>--step N --points N --collected N --stack N</c>: the player's progress. <c>--premium</c>: the player has
    /// bought the premium track. <c>--lesson</c>: with the tutorial.
    /// </summary>
    [Act("mini-pass", Samples = ["--step 2 --points 2", "--step 13 --stack 2 --premium"])]
    static void MiniPass(Run run, Options options)
    {
        OpenMapDuringMiniPass(run);
        Pass.Progress.PlaceOnTrack = new(
            Step: options.Int("step", 0),
            MedalsInBar: options.Int("points", 0),
            NewMedals: options.Int("collected", 0),
            WaitingPrizes: options.Int("stack", 0));

        // The player has claimed the free gifts of all steps before the present one, but never those of the last two of the 13 steps. So
        // even a finished pass shows gifts to claim.
        const int MaxClaimedSteps = 11;
        var claimedSteps = Pass.Definition.MiniSeasonPassStepModels.Take(Math.Min(Pass.Progress.currentStep, MaxClaimedSteps));
        foreach (var step in claimedSteps) Pass.Progress.ClaimCard(step.stepIndex, step.freeCardModel.cardType);

        // Opens the premium track, and takes its gift of more hearts.
        if (options.Has("premium")) Pass.Controller.IncreaseHeartAndSetAsPurchased();
        MiniSeasonPassPref.IsMetaTutorialDone = !options.Has("lesson");
        MiniSeasonPassMainPopup.Open();
    }

    [Act("mini-pass-intro")] static void Intro(Run run) => ShowDuringMiniPass(run, MiniSeasonPassIntroPopup.Path);
    [Act("mini-pass-info")] static void Info(Run run) => ShowDuringMiniPass(run, MiniSeasonPassInfoPopup.Path);
    [Act("mini-pass-premium")] static void Premium(Run run) => ShowDuringMiniPass(run, MiniSeasonPassPremiumPopup.Path);

    static void ShowDuringMiniPass(Run run, string path)
    {
        OpenMapDuringMiniPass(run);
        Show(path);
    }

    /// <summary>
    /// The dialog after the end of the mini season pass, with the gifts that the player hasn't claimed. <c>--empty</c>: nothing is left to
    /// claim.
    /// </summary>
    [Act("mini-pass-claim", Samples = ["", "--empty"])]
    static void Claim(Run run, Options options)
    {
        OpenMapDuringMiniPass(run);  // only a running pass has the gifts that the dialog needs
        Pass.Progress.PlaceOnTrack = new(Step: 14, MedalsInBar: 0, NewMedals: 0, WaitingPrizes: 2);
        Pass.IsPremiumPurchased = true;
        if (!options.Has("empty"))
        {
            // Takes the remaining gifts out of the pass and keeps them for the dialog, in which the player then claims them.
            var leftovers = Pass.Progress.ClaimReachedGifts(Pass.Definition);
            MiniSeasonPassPref.NotClaimedRewards = MiniSeasonPassPref.GetPackedReward(leftovers);
        }
        Show(MiniSeasonPassClaimPopup.Path);
    }

    /// <summary>The peacock offer, of which the player has already taken <c>--taken N</c> cards.</summary>
    [Act("peacock", Samples = ["--taken 1"])]
    static void Peacock(Run run, Options options)
    {
        OpenMapOn(run, DayOfWeek.Wednesday, 12);
        var offer = run.Get<ProgressiveOfferContainer>();
        var allCards = offer.AssetModel.CardModels;
        foreach (var card in allCards.Take(options.Int("taken", 0))) offer.StoredOffer.Take(card.Key, allCards);
        ProgressiveOfferActivePopup.Open();
    }

    /// <summary>The dialog that announces the peacock offer on the evening before it starts.</summary>
    [Act("peacock-soon")]
    static void PeacockSoon(Run run)
    {
        OpenMapOn(run, DayOfWeek.Tuesday, 19);
        Show(ProgressiveOfferPreActivePopup.Path);
    }

    /// <summary>The map on a Tuesday evening, with the icons of the mini season pass, the peacock offer and the three packs.</summary>
    [Act("pass-icons", OpensDialog = false)]
    static void Icons(Run run)
    {
        SwitchPacksOn(run);
        OpenMapOn(run, DayOfWeek.Tuesday, 19);
    }

    /// <summary>
    /// The offer of three packs. <c>--stage N</c>: the number of the last pack that the player has taken, from 0. Without it, the player
    /// has taken none. <c>--lesson</c>: with the tutorial.
    /// </summary>
    [Act("three-packs", Samples = ["", "--stage 1"])]
    static void ThreePacks(Run run, Options options)
    {
        SwitchPacksOn(run);
        MainContainer.MetaInventory.LastLevel = 16;  // the lowest level with which a player gets this offer
        ProgressiveOfferPrefData.CurrentStage = options.Int("stage", -1);
        ProgressiveOfferPrefData.TutorialSeen = !options.Has("lesson");
        Acts.OpenMap(run);
        ProgressiveOfferPopup.Open();
    }

    static void SwitchPacksOn(Run run)
    {
        const int TaskOnSecondDay = 10013;
        StoryRehearsal.StartAt(TaskOnSecondDay);
        var config = ProgressiveOfferServerConfig.Get();
        config.isActive = true;
        config.endTime = run.Clock.Now.AddDays(6).ToUnixTimeSeconds();
    }
}
