using Wemble.Events;
using Wemble.Level;
using Wemble.Meta;

namespace Wemble.Stage;

static class EventActs
{
    [SwitchOn]
    static void SwitchHotStreakOn(Run run)
    {
        HotStreakPref.IsActive = true;
        HotStreakPref.Level = 2;
    }

    [SwitchOn]
    static void SwitchSunflowerOn(Run run)
    {
        EventSunflowerLogic.StartEvent();
        EventSunflowerPref.Wins = 7;
    }

    [SwitchOn]
    static void SwitchBeginnersLuckOn(Run run)
    {
        run.Get<BeginnersLuckLogic>().ActivateNow();
        BeginnersLuckPrefs.CurrentChestIndex = 1;
        BeginnersLuckPrefs.MedalCount = 4;
    }

    [Act("streak-info")]
    static void StreakInfo(Run run) => Show(run, InfoHotStreakPopup.Path, SwitchHotStreakOn);

    [Act("sunflower-info")]
    static void SunflowerInfo(Run run) => Show(run, InfoSunflowerPopup.Path, SwitchSunflowerOn);

    [Act("luck")]
    static void Luck(Run run) => Show(run, BeginnersLuckIntroPopUp.Path, SwitchBeginnersLuckOn);

    [Act("luck-info")]
    static void LuckInfo(Run run) => Show(run, BeginnersLuckInfo.Path, SwitchBeginnersLuckOn);

    [Act("claw-info")]
    static void ClawInfo(Run run) => Show(run, LuckyClawInfoPopup.Path, _ => { });

    /// <summary>
    /// The dialog before a level, with the progress of the events: the streak's cake and the sunflower. <c>--luck</c> also switches
    /// Beginner's Luck on, which shows its chest in place of the sunflower. <c>--lessons</c>: the tutorials of the events appear.
    /// </summary>
    [Act("panel-events", Samples = ["", "--luck", "--lessons"])]
    static void Panel(Run run, Options options)
    {
        MainContainer.MetaInventory.LastLevel = 38;  // all these events have started by then
        bool areTutorialsDone = !options.Has("lessons");
        MetaTutorialController.IsHotStreakTutorialShown = areTutorialsDone;
        MetaTutorialController.IsSunflowerTutorialShown = areTutorialsDone;
        Acts.OpenMap(run);
        SwitchHotStreakOn(run);
        SwitchSunflowerOn(run);
        if (options.Has("luck")) SwitchBeginnersLuckOn(run);
        MetaContainer.MetaHudPanel!.ShowLevelStart();
    }

    /// <summary>
    /// The dialog after a win, at the moment when it shows the progress of an event: <c>--of streak</c>, <c>sunflower</c> or <c>luck</c>.
    /// </summary>
    [Act("win-step", OpensDialog = false, Samples = ["--of streak", "--of luck"])]
    static void WinStep(Run run, Options options)
    {
        Action<Run> switchEventOn = options.Text("of", "streak") switch
        {
            "sunflower" => SwitchSunflowerOn,
            "luck" => SwitchBeginnersLuckOn,
            _ => SwitchHotStreakOn,
        };
        switchEventOn(run);
        GameTutorialPref.IsWinSunflowerShown = true;  // no tutorial about the sunflower
        LevelActs.Win(run);
        run.PlayUntil(() => MainContainer.PopupManager.Top is WinPopup);
        run.Play(1);
        new Hand(run).Tap("go on");
        run.Play(1);
    }

    /// <summary>
    /// The wheel of fortune. <c>--spin 0</c> is free, 1 costs a rewarded video, 2 costs coins. <c>--waiting</c>: the player has already
    /// spun today. <c>--festive</c>: with the decoration that is downloaded for a holiday.
    /// </summary>
    [Act("wheel", Samples = ["", "--spin 1 --festive", "--spin 2", "--spin 1 --waiting"])]
    static void Wheel(Run run, Options options) => Show(run, LuckyWheelPopup.Path, _ =>
    {
        LuckyWheelPref.NextSpinIndex = options.Int("spin", 0);
        LuckyWheelPref.IsFirstTimeToday = !options.Has("waiting");
        if (options.Has("festive")) run.Get<LuckyWheelAssetProvider>().StartDownloadingSpriteContainer();
    });

    /// <summary>
    /// The claw machine. In <c>--stage 2</c> a try costs a rewarded video, in 3 it costs money. <c>--films 3</c>: the player has watched
    /// three videos today.
    /// </summary>
    [Act("claw", Samples = ["", "--stage 2", "--stage 2 --films 3", "--stage 3"])]
    static void Claw(Run run, Options options)
    {
        PrepareClawDay(run);
        Show(run, LuckyClawPopup.Path, _ =>
        {
            LuckyClawPref.Stage = options.Int("stage", 0);
            LuckyClawPref.State = run.Get<LuckyClawLogic>().CurrentStage.stateType;  // whether a try is free, or costs a video or money
            LuckyClawPref.Round = options.Int("round", 0);
            for (int watched = 0; watched < options.Int("films", 0); watched++)
                new LuckyClawAdvController().UpdateAdState();  // counts one watched video
        });
    }

    /// <summary>The claw machine's card in the shop, below all other items.</summary>
    [Act("claw-card")]
    static void ClawCard(Run run)
    {
        PrepareClawDay(run);
        Acts.OpenMap(run);
        MainContainer.PopupManager.ShowDialog<Shop.ShopBundlePopup>(Shop.ShopBundlePopup.Path).MoreButton();
        run.Play(1);
        new Hand(run).Wheel(new(600, 500), steps: -7);
    }

    /// <summary>
    /// The Endless Treasure, of which the player has already taken <c>--taken N</c> cards. The next card's button is "take" or "buy".
    /// </summary>
    [Act("treasure", Samples = ["", "--taken 9", "--taken 14"])]
    static void Treasure(Run run, Options options)
    {
        MainContainer.MetaInventory.LastLevel = 51;
        Till.Open();  // each purchase is now paid at once
        Acts.OpenMap(run);
        EndlessTreasurePrefs.TreasureIndex = options.Int("taken", 1);
        MainContainer.PopupManager.ShowDialog<EndlessTreasurePopup>(EndlessTreasurePopup.Path);
    }

    /// <summary>Asks the server about the live event <c>--event NAME</c>, and logs its answer.</summary>
    [Act("live-event", OpensDialog = false)]
    static void LiveEvent(Run run, Options options)
    {
        Acts.OpenMap(run);
        new LiveOps.LiveOpsOptions { EventName = options.Text("event", "ProgressiveOffer") }.CollectEvent();
    }

    /// <summary>The map with the icons of all events.</summary>
    [Act("toy-icons", OpensDialog = false)]
    static void Icons(Run run)
    {
        SwitchAllOn(run);
        Acts.OpenMap(run);
        run.Play(1);

        SwitchTreasureAndLetterOn();  // once more, because the server's replies to the map may have switched them off
        EndlessTreasureLogic.Current.EnterMap();  // reads the treasure's configuration again
        CloseGreetings(run);
    }

    /// <summary>
    /// Starts the claw machine, the sunflower, the beginner's luck, a fair, the endless treasure and the letter. Call this before the map
    /// opens.
    /// </summary>
    public static void SwitchAllOn(Run run)
    {
        Quiet.StopSeason();  // a new season would greet the player on the map
        PrepareClawDay(run);
        SwitchSunflowerOn(run);
        SwitchBeginnersLuckOn(run);
        FairActs.StartFair(run, blossoms: 20, daysAgo: 4.3);
        SwitchTreasureAndLetterOn();
    }

    static void SwitchTreasureAndLetterOn()
    {
        ABTestRepository.EndlessConfig.Remove();  // the game's own configuration then applies, in which the treasure is active
        var letter = DynamicLetterContainer.Current;
        letter.Letter.EventId = 1;
        letter.Event.LiveOpsStatus = LiveOps.LiveOpsStatus.Active;
    }

    /// <summary>
    /// Opens the dialog of an event and starts an animation in it. The animation doesn't end before the benchmark has measured it. The map
    /// must be open.
    /// </summary>
    /// <param name="iconName">"wheel", "claw" or "treasure". With "icons" the map stays as it is, without a dialog.</param>
    public static void StartEventAnimation(Run run, string iconName)
    {
        CloseGreetings(run);
        if (iconName == "icons") return;
        var hand = new Hand(run);
        hand.Tap(iconName);  // opens the dialog of the event
        switch (iconName)
        {
            case "wheel":
                run.Play(1);
                hand.Tap("go on");  // spins the wheel
                break;
            case "claw":
                run.Play(1);
                var dialog = MainContainer.PopupManager.Top!.Object;
                var clawMachine = dialog.FindAllBelow<Puppet>().First(puppet => puppet.Name == "claw-machine");
                clawMachine.Play("1", loop: true);  // the claw grabs a ball
                break;
            case "treasure":
                run.Play(6);  // until all leaves that fall in this dialog are in the air
                hand.Tap("take");  // the rewards of the first card fly out
                break;
        }
    }

    /// <summary>Closes the dialogs that greet the player, until no further one opens.</summary>
    public static void CloseGreetings(Run run)
    {
        do
        {
            MainContainer.PopupManager.RemoveAllDialogs();
            run.Play(1);
        }
        while (MainContainer.PopupManager.IsAnyDialogActive());
    }

    /// <summary>Sets a level and a weekday on which the claw machine is open.</summary>
    static void PrepareClawDay(Run run)
    {
        MainContainer.MetaInventory.LastLevel = 60;
        Acts.GoTo(run, DayOfWeek.Monday);
    }

    /// <param name="path">The path of the dialog.</param>
    /// <param name="prepare">Called when the map is open, before the dialog opens.</param>
    static void Show(Run run, string path, Action<Run> prepare)
    {
        Acts.OpenMap(run);
        prepare(run);
        MainContainer.PopupManager.ShowDialog<Ui.BasePopup>(path);
    }
}
