using Wemble.Events;
using Wemble.Level;
using Wemble.Meta;

namespace Wemble.Stage;

static class EventActs
{
    [SwitchOn]
    static void HotStreak(Run run) => (HotStreakPref.IsActive, HotStreakPref.Level) = (true, 2);

    [SwitchOn]
    static void Sunflower(Run run)
    {
        EventSunflowerLogic.StartEvent();
        EventSunflowerPref.PassedLevels = 7;
    }

    [SwitchOn]
    static void BeginnersLuck(Run run)
    {
        run.Get<BeginnersLuckLogic>().ActivateNow();
        (BeginnersLuckPrefs.CurrentMilestone, BeginnersLuckPrefs.MedalCount) = (1, 4);
    }

    [Act("streak-info")]
    static void StreakInfo(Run run) => Show(run, InfoHotStreakPopup.Path, HotStreak);

    [Act("sunflower-info")]
    static void SunflowerInfo(Run run) => Show(run, InfoSunflowerPopup.Path, Sunflower);

    /// <summary><c>--tried</c>: the present level was lost before.</summary>
    [Act("luck", Samples = ["", "--tried"])]
    static void Luck(Run run, Options options) => Show(run, BeginnersLuckIntroPopUp.Path, _ =>
    {
        BeginnersLuck(run);
        if (options.Has("tried")) run.Get<BeginnersLuckLogic>().OnLevelStart(MainContainer.MetaInventory.LastLevel);
    });

    [Act("luck-info")]
    static void LuckInfo(Run run) => Show(run, BeginnersLuckInfo.Path, BeginnersLuck);

    [Act("claw-info")]
    static void ClawInfo(Run run) => Show(run, LuckyClawInfoPopup.Path, _ => { });

    /// <summary>With cake and sunflower; <c>--luck</c>: with cake and chest; <c>--lessons</c>: as at the first time.</summary>
    [Act("panel-events", Samples = ["", "--luck", "--lessons"])]
    static void Panel(Run run, Options options)
    {
        MainContainer.MetaInventory.LastLevel = 38;
        MetaTutorialController.IsSunflowerTutorialShown = MetaTutorialController.IsHotStreakTutorialShown = !options.Has("lessons");
        Acts.OpenMap(run);
        HotStreak(run);
        Sunflower(run);
        if (options.Has("luck")) BeginnersLuck(run);
        MetaContainer.MetaHudPanel!.ShowLevelStart();
    }

    /// <summary>The win's dialog as it turns to the step of <c>--of streak</c>, <c>sunflower</c> or <c>luck</c>.</summary>
    [Act("win-step", OpensDialog = false, Samples = ["--of streak", "--of luck"])]
    static void WinStep(Run run, Options options)
    {
        Action<Run> switchOn = options.Text("of", "streak") switch { "sunflower" => Sunflower, "luck" => BeginnersLuck, _ => HotStreak };
        switchOn(run);
        GameTutorialPref.IsWinSunflowerShown = true;
        LevelActs.Win(run);
        run.PlayUntil(() => MainContainer.PopupManager.Top is WinPopup);
        run.Play(1);
        new Hand(run).Tap("go on");
        run.Play(1);
    }

    /// <summary><c>--spin 1</c> is the one for a film, 2 the one for coins; <c>--waiting</c>, <c>--festive</c>.</summary>
    [Act("wheel", Samples = ["", "--spin 1 --festive", "--spin 2", "--spin 1 --waiting"])]
    static void Wheel(Run run, Options options) => Show(run, LuckyWheelPopup.Path, _ =>
    {
        (LuckyWheelPref.SelectedConfigIndex, LuckyWheelPref.IsFirstTimeToday, LuckyWheelPref.WonSlot) = (options.Int("spin", 0), !options.Has("waiting"), 1);
        if (options.Has("festive")) run.Get<LuckyWheelAssetProvider>().StartDownloadingSpriteContainer();
    });

    /// <summary><c>--stage 2</c> is the one for films, 3 the paid one; <c>--films 3</c>: so many were watched today.</summary>
    [Act("claw", Samples = ["", "--stage 2", "--stage 2 --films 3", "--stage 3"])]
    static void Claw(Run run, Options options)
    {
        OpenClaw(run);
        Show(run, LuckyClawPopup.Path, _ =>
        {
            LuckyClawPref.Stage = options.Int("stage", 0);
            LuckyClawPref.State = run.Get<LuckyClawLogic>().Stage.stateType;
            LuckyClawPref.Round = options.Int("round", 0);
            for (int film = 0; film < options.Int("films", 0); film++) new LuckyClawAdvController().UpdateAdState();
        });
    }

    [Act("claw-card")]
    static void ClawCard(Run run)
    {
        OpenClaw(run);
        Acts.OpenMap(run);
        MainContainer.PopupManager.ShowDialog<Shop.ShopBundlePopup>(Shop.ShopBundlePopup.Path).MoreButton();
        run.Play(1);
        new Hand(run).Wheel(new(600, 500), steps: -7);
    }

    /// <summary>The map on a Monday, with the icons of all events.</summary>
    [Act("toy-icons", OpensDialog = false)]
    static void Icons(Run run)
    {
        SwitchAllOn(run);
        Acts.OpenMap(run);
        run.Play(1);
        SwitchTreasureAndLetterOn();
        EndlessTreasureLogic.Current.EnterMap();
        SendGreetingsAway(run);
    }

    /// <summary>Before the map opens: every event runs.</summary>
    public static void SwitchAllOn(Run run)
    {
        Quiet.Season();
        OpenClaw(run);
        Sunflower(run);
        BeginnersLuck(run);
        FairActs.SwitchOn(run, blossoms: 20, daysAgo: 4.3);
        SwitchTreasureAndLetterOn();
    }

    static void SwitchTreasureAndLetterOn()
    {
        ABTestRepository.EndlessConfig.Remove();
        var letter = DynamicLetterContainer.Current;
        (letter.Letter.EventId, letter.Event.LiveOpsStatus) = (1, LiveOps.LiveOpsStatus.Active);
    }

    /// <summary>Keeps "wheel", "claw" or "treasure" in motion for longer than it is measured; "icons" is the map without a dialog.</summary>
    public static void KeepBusy(Run run, string toy)
    {
        SendGreetingsAway(run);
        if (toy == "icons") return;
        var hand = new Hand(run);
        hand.Tap(toy);
        run.Play(toy == "treasure" ? 6 : 1);  // until all its leaves are falling
        if (toy == "claw") MainContainer.PopupManager.Top!.Object.FindAllBelow<Puppet>().First(puppet => puppet.Name == "claw-machine").Play("1", loop: true);
        else hand.Tap(toy == "wheel" ? "go on" : "take");
    }

    public static void SendGreetingsAway(Run run)
    {
        do
        {
            MainContainer.PopupManager.RemoveAllDialogs();
            run.Play(1);
        }
        while (MainContainer.PopupManager.IsAnyDialogActive());
    }

    static void OpenClaw(Run run)
    {
        MainContainer.MetaInventory.LastLevel = 60;
        Acts.GoTo(run, DayOfWeek.Monday);
    }

    static void Show(Run run, string path, Action<Run> prepare)
    {
        Acts.OpenMap(run);
        prepare(run);
        MainContainer.PopupManager.ShowDialog<Ui.BasePopup>(path);
    }
}
