using Wemble.Meta;
using Wemble.Passes;

namespace Wemble.Stage;

/// <summary>Acts for the season pass. Most of them take the options of <see cref="Prepare"/>.</summary>
static class SeasonActs
{
    /// <summary>The ID of a task in the story's second day.</summary>
    const int TaskOfSecondDay = 10011;

    /// <summary>Starts a season that the player has joined.</summary>
    /// <param name="withLessons">Whether the tutorials of the season pass still appear.</param>
    public static void Join(Run run, bool withLessons = false)
    {
        SeasonPassLogic.StartSeason(run.Clock.Now);
        SeasonPassLogic.Activate();

        // The game repairs saves from older versions once. These keys say that it has done so.
        foreach (string repairKey in (string[])["SeasonPass_Simorgh_Step_BugFix", "RobotSeasonPass_BugFix"])
            PlayerPrefHelper.SetBool(repairKey, true);

        if (withLessons) return;
        SeasonPassPref.SetShownMainTutorial();
        SeasonPassPref.SetShownCoreUiTutorial();
        SeasonPassPref.FiveExtraMoveTutorialShown = true;
    }

    /// <summary>Opens the season pass and scrolls it from end to end and back, again and again. The benchmark measures this.</summary>
    public static void ScrollTrack(Run run)
    {
        StartSeasonIfNone(run);
        MainContainer.PopupManager.RemoveAllDialogs();
        SeasonPassMainPopup.Open();
        run.Play(1);
        var track = MainContainer.PopupManager.Top!.Object.FindBelow<ScrollBox>()!;
        var animation = track.Object.Animate(from: 0, to: track.MaxPosition, seconds: 6, position => track.ScrollTo((float)position));
        animation.With(Ease.Linear).Loop(-1, yoyo: true);
    }

    [SwitchOn]
    static void StartSeasonIfNone(Run run)
    {
        if (SeasonPassPref.IsActive) return;
        Join(run);
        MainContainer.MetaInventory.Booster5ExtraMoves = 2;
    }

    /// <summary>Starts a season, with the progress that the options give the player. Called before the map or a level opens.</summary>
    static void Prepare(Run run, Options options)
    {
        Till.Open();  // a test store, in which the player can buy the golden ticket
        StoreSeasonConfig(run, options.Text("season", "nowruz"));

        int earlierSeasons = options.Int("before", 0);
        foreach (var season in Seasons.Current.All.Take(earlierSeasons))
            SeasonPassPref.SetProfilePicSnowSeason(season.portraitKey);  // gives the portrait of any season, not only of a snowy one
        Join(run, withLessons: options.Has("lessons"));

        if (options.Has("guests")) SetGuestsLeftToWin(options.Int("guests", 0));  // guests for the garden are prizes of the season

        SeasonPassPref.IsVIP = options.Has("ticket");  // the golden ticket
        MainContainer.SeasonPassContainer.PlaceOnTrack = new(
            Step: options.Int("step", 0),
            MedalsInBar: options.Int("point", 0),
            NewMedals: options.Int("medals", 0),
            WaitingPrizes: options.Int("stack", 0));

        int stepsWithClaimedGifts = options.Int("taken", 0);
        for (int step = 0; step < stepsWithClaimedGifts; step++)
        {
            SeasonPassPref.SetFreeRewardClaimed(step, true);
            SeasonPassPref.SetVipRewardClaimed(step, SeasonPassPref.IsVIP);
        }
    }

    /// <summary>
    /// Makes the season as it is for a player who owns nearly all guests of all seasons: coins and boosters replace the missing ones. With
    /// no guest at all, they also replace the portrait.
    /// </summary>
    /// <param name="guestCount">How many guests for the garden the season still gives: 0 to 3.</param>
    static void SetGuestsLeftToWin(int guestCount)
    {
        var keepsakes = SeasonKeepsakes.OfCurrentSeason!;
        for (int i = guestCount; i < keepsakes.Scenes.Count; i++) keepsakes.Scenes[i] = "";
        if (guestCount == 0) keepsakes.Portraits[0] = "";
        SeasonKeepsakes.OfCurrentSeason = keepsakes;
        MainContainer.SeasonPassContainer.UpdateConfig();
    }

    /// <summary>Stores the configuration of this season. In a real game, the server sends it when the game starts.</summary>
    static void StoreSeasonConfig(Run run, string seasonName)
    {
        int quarter = Seasons.Current.All.FindIndex(season => season.name == seasonName);  // there is one season for each quarter
        var config = LocalServices.SeasonFeature.ConfigFor(run.World(), quarter, year: 1405);  // the year only changes the season's ID
        ABTestRepository.AbTestableConfig(SeasonPassConfig.Key).Save(config.ToJsonString());
    }

    /// <summary>The season pass itself. <c>--travels</c>: it scrolls slowly from its start to the player's step.</summary>
    [Act("season-pass", Samples =
    [
        "--step 2 --point 3", "--season yalda --step 31 --stack 12 --taken 29 --ticket", "--season mehregan --step 30",
        "--season summer --step 20 --ticket",
    ])]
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
    [Act("season-shop")] static void InShop(Run run, Options options) => Show(run, options, Shop.ShopBundlePopup.Path);
    [Act("season-hearts")] static void BesideHearts(Run run, Options options) => Show(run, options, Shop.HeartPopup.Path);

    [Act("golden-ticket", Samples = ["", "--guests 1", "--guests 0"])]
    static void Ticket(Run run, Options options) => Show(run, options, SeasonPassVipPopup.Path);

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
        SeasonPassRewardItemPopup.Show(
            () => Parts.Icon(MainContainer.SeasonPassContainer.Look.ProfilePic, 280), LocalizationTerms.Fixed.SeasonPass.NewAvatar);
    }

    /// <summary>The map right after a level, while the medals from it fly to the icon of the season pass.</summary>
    [Act("season-medals", OpensDialog = false)]
    static void Medals(Run run, Options options)
    {
        Prepare(run, options);
        int medals = options.Int("medals", 3);
        SeasonPassPref.CollectedPoint = medals;
        MainContainer.SeasonPassContainer.PointClaimedFromLevel = medals;
        StoryRehearsal.StartAt(TaskOfSecondDay);  // on the story's first day, players have no season pass yet
        var load = run.Scenes.Open("Meta");
        run.PlayUntil(() => load.IsDone && MetaContainer.MetaGameController!.IsMapSeen);
    }

    [Act("season-level", OpensDialog = false)]
    static void InLevel(Run run, Options options)
    {
        Prepare(run, options);
        Acts.OpenLevel(run);
    }

    /// <summary>The start of a season: its opening scene on the map, and what follows it.</summary>
    [Act("season-start", OpensDialog = false)]
    static void Start(Run run, Options options)
    {
        StoreSeasonConfig(run, options.Text("season", "nowruz"));
        StoryRehearsal.StartAt(TaskOfSecondDay);
        MainContainer.MetaInventory.LastLevel = SeasonPassConfig.Local.ActivisionLevel;
        Acts.OpenMap(run);
    }

    /// <summary>The map after the end of a season, where the player receives the remaining gifts.</summary>
    [Act("season-over", OpensDialog = false)]
    static void Over(Run run, Options options)
    {
        Prepare(run, options);
        SeasonPassLogic.CutShort();
        StoryRehearsal.StartAt(TaskOfSecondDay);
        Acts.OpenMap(run);
    }
}
