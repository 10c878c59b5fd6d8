using Wemble.Meta;
using Wemble.Passes;

namespace Wemble.Stage;

/// <summary>
/// The season pass in any state: <c>--season nowruz|summer|mehregan|yalda --step N --point N --medals N --stack N --taken N --ticket --lessons</c>,
/// <c>--guests 0..3</c> that are new to the player.
/// </summary>
static class SeasonActs
{
    const int SecondDay = 10011;

    /// <summary>A season that runs and has introduced itself.</summary>
    public static void Join(Run run, bool withLessons = false)
    {
        SeasonPassLogic.StartSeason(run.Clock.Now);
        SeasonPassLogic.Activate();
        foreach (string repair in new[] { "SeasonPass_Simorgh_Step_BugFix", "RobotSeasonPass_BugFix" }) PlayerPrefHelper.SetBool(repair, true);
        if (withLessons) return;
        SeasonPassPref.SetShownMainTutorial();
        SeasonPassPref.SetShownCoreUiTutorial();
        SeasonPassPref.FiveExtraMoveTutorialShown = true;
    }

    /// <summary>From end to end and back, for the bench.</summary>
    public static void ScrollTrack(Run run)
    {
        Season(run);
        MainContainer.PopupManager.RemoveAllDialogs();
        SeasonPassMainPopup.Open();
        run.Play(1);
        var window = MainContainer.PopupManager.Top!.Object.FindBelow<ScrollBox>()!;
        window.Object.Value(0, window.MaxPosition, 6, place => window.ScrollTo((float)place)).With(Ease.Linear).Loop(-1, yoyo: true);
    }

    [SwitchOn]
    static void Season(Run run)
    {
        if (SeasonPassPref.IsActive) return;
        Join(run);
        MainContainer.MetaInventory.Booster5ExtraMoves = 2;
    }

    static void Prepare(Run run, Options options)
    {
        Till.Open();
        Dress(run, options.Text("season", "nowruz"));
        foreach (var season in Seasons.Current.All.Take(options.Int("before", 0))) SeasonPassPref.SetProfilePicSnowSeason(season.portraitKey);
        Join(run, options.Has("lessons"));
        if (options.Has("guests")) Welcome(options.Int("guests", 0));
        SeasonPassPref.IsVIP = options.Has("ticket");
        MainContainer.SeasonPassContainer.Place = new(options.Int("step", 0), options.Int("point", 0), options.Int("medals", 0), options.Int("stack", 0));
        for (int step = 0; step < options.Int("taken", 0); step++)
        {
            SeasonPassPref.SetFreeRewardClaimed(step, true);
            SeasonPassPref.SetVipRewardClaimed(step, SeasonPassPref.IsVIP);
        }
    }

    static void Welcome(int guests)
    {
        var promised = SeasonKeepsakes.Promised!;
        for (int i = guests; i < promised.Scenes.Count; i++) promised.Scenes[i] = "";
        if (guests == 0) promised.Portraits[0] = "";
        SeasonKeepsakes.Promised = promised;
        MainContainer.SeasonPassContainer.ChooseConfig();
    }

    static void Dress(Run run, string season) => ABTestRepository.AbTestableConfig(SeasonPassConfig.Key)
        .Save(LocalServices.SeasonFeature.Season(run.World(), Seasons.Current.All.FindIndex(one => one.name == season), year: 1405).ToJsonString());

    [Act("season-pass", Samples = ["--step 2 --point 3", "--season yalda --step 31 --stack 12 --taken 29 --ticket", "--season mehregan --step 30", "--season summer --step 20 --ticket"])]
    static void Track(Run run, Options options)
    {
        Prepare(run, options);
        Acts.OpenMap(run);
        MainContainer.SeasonPassContainer.IsScrolledOnetime = !options.Has("travels");
        SeasonPassMainPopup.Open();
    }

    [Act("season-intro")] static void Intro(Run run, Options options) => Show(run, options, SeasonpassIntroPopup.Path);
    [Act("season-info")] static void Info(Run run, Options options) => Show(run, options, SeasonPassInfo.Path);
    [Act("season-medal-table")] static void MedalTable(Run run, Options options) => Show(run, options, SeasonPassMedalIntro.Path);
    [Act("season-five-moves")] static void FiveMoves(Run run, Options options) => Show(run, options, SeasonPassFiveExtraMoveInfo.Path);
    [Act("season-notice")] static void Notice(Run run, Options options) => Show(run, options, SeasonPassNoticePopup.Path);
    [Act("golden-ticket", Samples = ["", "--guests 1", "--guests 0"])] static void Ticket(Run run, Options options) => Show(run, options, SeasonPassVipPopup.Path);
    [Act("season-shop")] static void InShop(Run run, Options options) => Show(run, options, Shop.ShopBundlePopup.Path);
    [Act("season-hearts")] static void BesideHearts(Run run, Options options) => Show(run, options, Shop.HeartPopup.Path);

    static void Show(Run run, Options options, string path)
    {
        Prepare(run, options);
        Acts.OpenMap(run);
        MainContainer.PopupManager.ShowDialog<Ui.BasePopup>(path);
    }

    [Act("season-portrait")]
    static void Portrait(Run run, Options options)
    {
        Prepare(run, options);
        Acts.OpenMap(run);
        SeasonPassRewardItemPopup.Show(() => Parts.Icon(MainContainer.SeasonPassContainer.Look.ProfilePic, 280), LocalizationTerms.Fixed.SeasonPass.NewAvatar);
    }

    [Act("season-medals", OpensDialog = false)]
    static void Medals(Run run, Options options)
    {
        Prepare(run, options);
        MainContainer.SeasonPassContainer.PointClaimedFromLevel = SeasonPassPref.CollectedPoint = options.Int("medals", 3);
        StoryRehearsal.StartAt(SecondDay);
        var load = run.Scenes.Open("Meta");
        run.PlayUntil(() => load.IsDone && MetaContainer.MetaGameController!.IsMapSeen);
    }

    [Act("season-level", OpensDialog = false)]
    static void InLevel(Run run, Options options)
    {
        Prepare(run, options);
        Acts.OpenLevel(run);
    }

    /// <summary>Its scene and what follows, as a player meets them.</summary>
    [Act("season-start", OpensDialog = false)]
    static void Start(Run run, Options options)
    {
        Dress(run, options.Text("season", "nowruz"));
        StoryRehearsal.StartAt(SecondDay);
        MainContainer.MetaInventory.LastLevel = SeasonPassConfig.Local.ActivisionLevel;
        Acts.OpenMap(run);
    }

    [Act("season-over", OpensDialog = false)]
    static void Over(Run run, Options options)
    {
        Prepare(run, options);
        SeasonPassLogic.CutShort();
        StoryRehearsal.StartAt(SecondDay);
        Acts.OpenMap(run);
    }
}
