using Wemble.Meta;
using Wemble.Passes;
using Wemble.Ui;

namespace Wemble.Stage;

/// <summary>Tea Week and the two chains of cards, from the server as in the game.</summary>
static class PassWeekActs
{
    static MiniSeasonPassContainer Pass => MainContainer.MiniSeasonPassContainer;

    static void Show(string path) => MainContainer.PopupManager.ShowDialog<BasePopup>(path);

    /// <summary>Neither runs in a game that began in English, so that one changes its language on the map.</summary>
    public static void OpenMapOn(Run run, DayOfWeek day, int hour)
    {
        Acts.GoTo(run, day);
        run.Clock.Shift(TimeSpan.FromHours(hour) - run.Clock.Now.TimeOfDay);
        MainContainer.MetaInventory.LastLevel = 64;
        bool isEnglish = TranslationUtil.IsEnglish();
        TranslationUtil.SetPersian();
        Acts.OpenMap(run);
        run.PlayUntil(() => !MetaContainer.MetaStateModel.IsMetaCurrentlyBusyWithStartUpTasks());
        MainContainer.PopupManager.RemoveAllDialogs();
        if (isEnglish) TranslationUtil.SetEnglish();
    }

    /// <summary>With --step N, --points N, --collected N, --stack N, --premium and --lesson.</summary>
    [Act("mini-pass", Samples = ["--step 2 --points 2", "--step 13 --stack 2 --premium"])]
    static void MiniPass(Run run, Options options)
    {
        OpenMapOn(run, DayOfWeek.Sunday, 18);
        Pass.Progress.Place = new(options.Int("step", 0), options.Int("points", 0), options.Int("collected", 0), options.Int("stack", 0));
        foreach (var step in Pass.Definition.MiniSeasonPassStepModels.Take(Math.Min(Pass.Progress.currentStep, 11))) Pass.Progress.ClaimCard(step.stepIndex, step.freeCardModel);
        if (options.Has("premium")) Pass.Controller.IncreaseHeartAndSetAsPurchased();
        MiniSeasonPassPref.IsMetaTutorialDone = !options.Has("lesson");
        MiniSeasonPassMainPopup.Open();
    }

    [Act("mini-pass-intro")] static void Intro(Run run) => ShowOnSunday(run, MiniSeasonPassIntroPopup.Path);
    [Act("mini-pass-info")] static void Info(Run run) => ShowOnSunday(run, MiniSeasonPassInfoPopup.Path);
    [Act("mini-pass-premium")] static void Premium(Run run) => ShowOnSunday(run, MiniSeasonPassPremiumPopup.Path);

    static void ShowOnSunday(Run run, string path)
    {
        OpenMapOn(run, DayOfWeek.Sunday, 18);
        Show(path);
    }

    /// <summary>With --empty: all was taken.</summary>
    [Act("mini-pass-claim", Samples = ["", "--empty"])]
    static void Claim(Run run, Options options)
    {
        OpenMapOn(run, DayOfWeek.Sunday, 18);
        (Pass.Progress.Place, Pass.IsPremiumPurchased) = (new(14, 0, 0, 2), true);
        if (!options.Has("empty")) MiniSeasonPassPref.NotClaimedRewards = MiniSeasonPassPref.GetPackedReward(Pass.Progress.ClaimLeftovers(Pass.Definition));
        Show(MiniSeasonPassClaimPopup.Path);
    }

    /// <summary>With --taken N cards.</summary>
    [Act("peacock", Samples = ["--taken 1"])]
    static void Peacock(Run run, Options options)
    {
        OpenMapOn(run, DayOfWeek.Wednesday, 12);
        var offer = run.Get<ProgressiveOfferContainer>();
        foreach (var card in offer.AssetModel.CardModels.Take(options.Int("taken", 0))) offer.Active.Take(card.Key, offer.AssetModel.CardModels);
        ProgressiveOfferActivePopup.Open();
    }

    [Act("peacock-soon")]
    static void PeacockSoon(Run run)
    {
        OpenMapOn(run, DayOfWeek.Tuesday, 19);
        Show(ProgressiveOfferPreActivePopup.Path);
    }

    /// <summary>The map on Tuesday evening, with the van's own window switched on.</summary>
    [Act("pass-icons", OpensDialog = false)]
    static void Icons(Run run)
    {
        SwitchPacksOn(run);
        OpenMapOn(run, DayOfWeek.Tuesday, 19);
    }

    /// <summary>With --stage N and --lesson.</summary>
    [Act("three-packs", Samples = ["", "--stage 1"])]
    static void ThreePacks(Run run, Options options)
    {
        SwitchPacksOn(run);
        MainContainer.MetaInventory.LastLevel = 16;
        (ProgressiveOfferPrefData.CurrentStage, ProgressiveOfferPrefData.TutorialSeen) = (options.Int("stage", -1), !options.Has("lesson"));
        Acts.OpenMap(run);
        ProgressiveOfferPopup.Open();
    }

    static void SwitchPacksOn(Run run)
    {
        StoryRehearsal.StartAt(10013);
        var window = ProgressiveOfferServerConfig.Get();
        (window.isActive, window.endTime) = (true, run.Clock.Now.AddDays(6).ToUnixTimeSeconds());
    }
}
