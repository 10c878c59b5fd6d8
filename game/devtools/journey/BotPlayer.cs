using System.Collections.Immutable;
using Wemble.AdsAnalytics;
using Wemble.Board;
using Wemble.Inventory;
using Wemble.Level;
using Wemble.Meta;
using Wemble.Shop;
using Wemble.Ui;

namespace Wemble.DevTools;

/// <summary>
/// A bot that plays the whole game, from the first screen through levels and back to the map. It only taps and types, as a player does. A
/// few times a second it looks at the screen and does one thing. If nothing changes any more, it throws an error with its last actions.
/// </summary>
/// <param name="readsAll">Whether it takes the time to read every line of the story, and never skips anything.</param>
public sealed class BotPlayer(Run run, bool readsAll = false)
{
    const double SecondsBetweenActions = .25, SecondsUntilStandstill = 90;

    /// <summary>How long the player looks at the map after entering it, and at a dialog before answering it.</summary>
    const double SecondsToLookAtMap = 5, SecondsToLookAtDialog = .7;
    const int RememberedActions = 12, MaxLossesPerLevel = 40, MaxRepeatedTaps = 20;
    const string GiftCode = "nowruz";
    const string ActionInSceneOrLesson = "on in a scene or lesson";

    /// <summary>The names of buttons that give the player something, or that try out a feature.</summary>
    static readonly ImmutableArray<string> rewardButtons =
    [
        "claim", "claim mega prize", "take", "accept", "watch", "card 1", "card 2", "card 3", "join team", "give", "ask for hearts",
        "collect", "tab-find", "line",
    ];
    static readonly TimeSpan breakForHearts = TimeSpan.FromHours(3);

    readonly Hand hand = new(run);
    readonly IBotMind planner = new PlannerMind(run.Get<BotChance>()), randomMind = new RandomMind(run.Get<BotChance>());
    readonly StoryReader storyReader = new(run, readsAll);
    readonly HashSet<string> seenIcons = [];

    /// <summary>How often each button was tapped in each dialog.</summary>
    readonly Dictionary<(BasePopup?, string), int> tapCounts = [];

    /// <summary>The last actions, for the error message.</summary>
    readonly Queue<string> lastActions = new();
    string lastSituation = "";
    double situationSince;
    BasePopup? lastDialog;
    double dialogChangedAt;
    MetaGameController? enteredMap;
    double mapEnteredAt;
    bool hasTappedOnMap;

    /// <summary>How often the player taps just anything, from 0 to 1.</summary>
    public double RandomTapProbability { get; init; }

    /// <summary>How often the player taps any group in a level instead of a good one, from 0 to 1.</summary>
    public double RandomMoveProbability { get; init; }

    /// <summary>Whether the player sometimes pays money.</summary>
    public bool Buys { get; init; }

    /// <summary>Whether the player enters a gift code, and visits the web pages that give a gift for it.</summary>
    public bool FetchesGifts { get; init; }

    /// <summary>Whether the player spends stars on tasks. Otherwise they only do so where a lesson demands it.</summary>
    public bool FollowsStory { get; init; }

    /// <summary>Whether the player opens every icon on the map once.</summary>
    public bool OpensIcons { get; set; }

    /// <summary>The first level that the player doesn't start any more.</summary>
    public int StopsAtLevel { get; set; } = int.MaxValue;

    /// <summary>How many levels the player wins in the champions' contest after the last normal level.</summary>
    public int ContestWins { get; set; }

    /// <summary>Whether the player wants to start another level, either a normal one or one of the contest.</summary>
    public bool WantsToPlay
    {
        get
        {
            if (Stock.LastLevel < StopsAtLevel) return true;
            if (OpenedDialogs.GetValueOrDefault(nameof(WinPopup)) >= ContestWins) return false;

            // The contest may not let the player in. After a while on the map, the player gives up.
            bool isOnMap = enteredMap is { IsGone: false };
            return !isOnMap || run.Clock.Time < mapEnteredAt + SecondsUntilStandstill;
        }
    }

    public bool HasSeenAllIcons =>
        MetaContainer.MetaGameController is { IsMapSeen: true } && Dialog == null && FindUnseenIcon(run.Root) == null;

    /// <summary>How often each dialog has opened, by the name of its class.</summary>
    public SortedDictionary<string, int> OpenedDialogs { get; } = new(StringComparer.Ordinal);

    public int IconsSeen => seenIcons.Count;

    /// <summary>For each time that the player entered the map: how many dialogs opened there before the player tapped anything.</summary>
    public List<int> GreetingDialogsPerMapVisit { get; } = [];

    /// <summary>Whether the player has closed the game, or the game must be started again.</summary>
    public bool HasLeft => run.Get<GameExit>().IsRequested || run.Get<Restart>().IsRequested;

    bool HasWonAllLevels => Stock.LastLevel > run.Get<LevelSource>().LastLevel;
    bool WantsToEnterGiftCode => FetchesGifts && IsSplashOver && !Gifts.GiftCodeDatabase.HasUsedGiftCode(GiftCode);

    /// <summary>False while the splash covers the map.</summary>
    static bool IsSplashOver => StartGate.CanLoadGame;
    static MetaInventory Stock => MainContainer.MetaInventory;
    static BasePopup? Dialog => MainContainer.PopupManager?.Top;

    /// <summary>Plays until the condition is true, or until the player leaves the game.</summary>
    /// <exception cref="TimeoutException">Nothing changes any more.</exception>
    public void PlayUntil(Func<bool> isDone)
    {
        while (!isDone() && !HasLeft)
        {
            DoOneThing();
            run.Play(SecondsBetweenActions);
            RecordDialogAndMap();
            ThrowIfNothingChanges();
        }
    }

    public void PlayFor(double seconds)
    {
        double end = run.Clock.Time + seconds;
        PlayUntil(() => run.Clock.Time >= end);
    }

    /// <summary>Counts the dialogs that open, and notices when the player enters the map.</summary>
    void RecordDialogAndMap()
    {
        var dialog = Dialog;
        bool isNewDialog = dialog != lastDialog;
        if (dialog != null && isNewDialog)
        {
            string name = dialog.GetType().Name;
            OpenedDialogs[name] = OpenedDialogs.GetValueOrDefault(name) + 1;
        }

        var map = IsSplashOver ? MetaContainer.MetaGameController : null;
        if (map != null && map != enteredMap)
        {
            enteredMap = map;
            mapEnteredAt = run.Clock.Time;
            hasTappedOnMap = false;
            GreetingDialogsPerMapVisit.Add(0);
        }
        // A dialog is a greeting if it has opened before the player tapped anything on the map. A dialog that directly follows another one
        // doesn't count, because a tap in the first one may have opened it.
        bool isOnMap = enteredMap is { IsGone: false };
        bool hasJustOpened = dialog != null && lastDialog == null;
        if (isOnMap && !hasTappedOnMap && hasJustOpened) GreetingDialogsPerMapVisit[^1]++;

        if (isNewDialog) dialogChangedAt = run.Clock.Time;
        lastDialog = dialog;
    }

    void ThrowIfNothingChanges()
    {
        string situation = $"{run.Scenes.Active}, {Dialog?.GetType().Name ?? "no dialog"}, level {Stock.LastLevel}, "
            + $"{CoreContainer.LevelManager?.MoveCount} moves, {StoryReader.PlaceInStory}";
        if (situation != lastSituation)
        {
            lastSituation = situation;
            situationSince = run.Clock.Time;
            return;
        }
        if (run.Clock.Time <= situationSince + SecondsUntilStandstill) return;
        throw new TimeoutException(
            $"Nothing happens any more: {situation}. Seed {run.Setup.Seed}; tapped last: {string.Join(", ", lastActions)}.");
    }

    /// <summary>Looks at the screen and does the next thing that a player would do.</summary>
    void DoOneThing()
    {
        if (MainContainer.LoadingCanvas.IsActive) return;
        if (DecideRandomly(RandomTapProbability))
        {
            TapAnything();
            return;
        }
        if (storyReader.AttendToScene())
        {
            RememberAction(ActionInSceneOrLesson);
            return;
        }
        if (Ui.Spotlight.Shown is { } lessonInLevel) hand.TapAt(lessonInLevel.PlaceToClick);
        else if (MetaContainer.PreviewFeatureModel is { IsPreviewOpen: true }) EndPreview();
        else if (Dialog is { } dialog) Answer(dialog);
        else if (CoreContainer.LevelManager is { } level) PlayLevel(level.Grid);
        else ActOnMap();
    }

    /// <summary>
    /// A feature plays a preview on the map, with buttons in front of it. The player accepts what it shows, or goes back.
    /// </summary>
    void EndPreview()
    {
        if (Tap("tick") || Tap("return")) return;
        if (DecideRandomly(.05)) Tap("exit");  // rarely, because the tick may only appear after a while
    }

    /// <summary>
    /// Called when no dialog, scene or level is open. On the map, opens an icon, starts a task, or starts the next level. Also leaves the
    /// splash, and sometimes skips the intro.
    /// </summary>
    void ActOnMap()
    {
        if (WantsToEnterGiftCode && Tap("icon-settings")) return;
        if (OpensIcons)
        {
            bool hasJustEnteredMap = IsSplashOver && run.Clock.Time < mapEnteredAt + SecondsToLookAtMap;
            if (hasJustEnteredMap) return;  // greetings may still open
            string? icon = FindUnseenIcon(run.Root);
            if (icon != null && Tap(icon))
            {
                seenIcons.Add(icon);
                return;
            }
        }
        if (FollowsStory && IsSplashOver && StoryReader.HasSomethingToDo)
        {
            Tap("task");
            return;
        }

        // On the map, the button "play" starts a level. On the splash, it opens the map.
        if (IsSplashOver && !WantsToPlay) return;
        if (!readsAll && DecideRandomly(.1) && Tap("skip")) return;  // some players don't wait for the end of the intro
        Tap("play");
    }

    /// <returns>The icon's name. Null if the player has seen all icons.</returns>
    string? FindUnseenIcon(SceneObject sceneObject)
    {
        if (!sceneObject.Active) return null;
        bool isIcon = sceneObject.Find<MapIcon>() != null || sceneObject.Name == "teams";  // the teams' button has no MapIcon
        if (isIcon) return seenIcons.Contains(sceneObject.Name) ? null : sceneObject.Name;
        for (int i = 0; i < sceneObject.Children.Count; i++)
        {
            string? icon = FindUnseenIcon(sceneObject.Children[i]);
            if (icon != null) return icon;
        }
        return null;
    }

    void TapAnything()
    {
        if (DecideRandomly(.1)) GoBack();
        else RememberAction(hand.TapAnything(run.VisualRandom));
    }

    void Answer(BasePopup dialog)
    {
        if (AcceptOffer(dialog)) return;
        switch (dialog)
        {
            case LevelStartPanelManager: PrepareForLevel(); break;
            case BoosterUnlockPopup: Tap("take"); break;
            case LiveOps.TournamentUsernamePopup: EnterText("Sara"); break;
            case HeartPopup: WaitForHearts(); break;
            case LosePopup: ContinueOrGiveUp(); break;
            case WinPopup or RewardDialog: Tap(DecideRandomly(.2) ? "double" : "go on"); break;
            case PurchaseNoticePopup when DecideRandomly(.5): Tap("buy"); break;
            case SettingPopup2 when WantsToEnterGiftCode: Tap("gift-code"); break;
            case Gifts.GiftCodePopup when WantsToEnterGiftCode: EnterText(GiftCode); break;
            case Gifts.InstaHeartPopup or Offers.TavrinNativeAdPopup when FetchesGifts: Tap("visit"); break;
            case TestStoreSheet: Tap("pay"); break;
            default: AnswerOtherDialog(); break;
        }
    }

    /// <summary>Accepts the task, pass or contest that a dialog offers, if the player wants it.</summary>
    /// <returns>Whether the player has accepted something.</returns>
    bool AcceptOffer(BasePopup dialog) => dialog switch
    {
        TaskListPopup list => FollowsStory && ChooseTask(list),
        Passes.SeasonPassMainPopup => Buys && TapIfNew("ticket"),
        Passes.SeasonPassVipPopup => Buys && TapIfNew("buy"),

        // The champions' contest has no end. If the player joined it earlier, they would never come back to the normal levels.
        Tournaments.TournamentLeaderboardPopup => HasWonAllLevels && WantsToPlay && Tap("play"),
        Tournaments.TournamentStartPopup => WantsToPlay && TapIfNew(LocalizationTerms.General.Utils.Start),
        _ => false,
    };

    bool ChooseTask(TaskListPopup list)
    {
        if (!storyReader.ChooseTask(list)) return false;
        RememberAction("a task");
        return true;
    }

    void EnterText(string text)
    {
        hand.TryTap("field");
        hand.TypeAnew(text);
        Tap("confirm");
    }

    /// <summary>
    /// Answers a dialog that needs no special treatment: takes what it gives, and then taps "go on" or closes it. Each button is only
    /// tapped a few times, so that the player leaves the dialog at some point.
    /// </summary>
    void AnswerOtherDialog()
    {
        if (run.Clock.Time < dialogChangedAt + SecondsToLookAtDialog) return;
        if (rewardButtons.Any(TapIfNew)) return;
        if (Buys && DecideRandomly(.15) && TapIfNew("buy")) return;
        if (!TapIfNew("go on")) GoBack();
    }

    /// <summary>Taps a button, unless the player has already tapped it in this dialog. Some buttons may be tapped several times.</summary>
    /// <returns>Whether it was tapped.</returns>
    bool TapIfNew(string name)
    {
        var button = (Dialog, name);
        int maxTaps = name is "claim" or "take" or "go on" ? MaxRepeatedTaps : 1;
        if (tapCounts.GetValueOrDefault(button) >= maxTaps) return false;
        if (!Tap(name)) return false;
        tapCounts[button] = tapCounts.GetValueOrDefault(button) + 1;
        dialogChangedAt = run.Clock.Time;  // the player looks at what has changed before the next tap
        return true;
    }

    void PrepareForLevel()
    {
        if (!WantsToPlay) GoBack();
        else if (DecideRandomly(.2)) Tap(PickRandomly("rocket", "bomb", "watch"));
        else Tap("play");
    }

    /// <summary>Buys new hearts, or puts the clock forward by some hours, in which hearts come back.</summary>
    void WaitForHearts()
    {
        if (DecideRandomly(.2) && Tap("refill")) return;
        run.Clock.Shift(breakForHearts);
        GoBack();
    }

    void ContinueOrGiveUp()
    {
        if (run.Get<LevelAnalyticsPrefs>().GetLostCount(Stock.LastLevel) > MaxLossesPerLevel)
        {
            throw new TimeoutException(
                $"Level {Stock.LastLevel} is too hard: it was lost {MaxLossesPerLevel} times. Seed {run.Setup.Seed}.");
        }
        bool canPay = Stock.CurrentCoin >= CoreContainer.LevelLoss!.Offer.Price;
        string payOrClose = canPay ? "continue" : "close";
        Tap(PickRandomly(payOrClose, "watch", "close"));
    }

    void PlayLevel(Grid grid)
    {
        if (grid.LevelManager.Outcome != LevelOutcome.Playing) return;
        if (!grid.AcceptsTaps || !grid.ChainManager.IsUpToDate) return;
        var lessonTap = LessonTaps.FindWantedTap(grid);
        if (lessonTap != null)
        {
            var (lessonButton, lessonCell) = lessonTap.Value;
            if (lessonCell != null) Tap(lessonCell);
            else if (!Tap(lessonButton!)) Tap("resume");  // the settings may cover the button
            return;
        }
        if (grid.SelectedTool == null && DecideRandomly(.03))
        {
            Tap("tool-trowel");  // if the player has a trowel, the next tap on a cell uses it
            return;
        }
        var mind = DecideRandomly(RandomMoveProbability) ? randomMind : planner;
        var cell = mind.Choose(grid);
        if (cell != null) Tap(cell);
    }

    void Tap(Cell cell)
    {
        RememberAction($"{cell.X},{cell.Y}");
        var camera = cell.Grid.Object.Parent!.FindBelow<Camera>()!;
        hand.TapAt(camera.ToPixel(cell.WorldPosition));
    }

    void GoBack()
    {
        RememberAction("the back key");
        hand.Key(EditKey.Back);
    }

    /// <returns>False if there is no such button, or if it can't be tapped yet. The player then tries again a little later.</returns>
    bool Tap(string name)
    {
        bool isOnMap = Dialog == null && IsSplashOver;
        if (!hand.TryTap(name)) return false;
        if (isOnMap) hasTappedOnMap = true;
        RememberAction(name);
        return true;
    }

    void RememberAction(string? action)
    {
        if (action == null) return;
        if (lastActions.Count == RememberedActions) lastActions.Dequeue();
        lastActions.Enqueue(action);
    }

    string PickRandomly(params ReadOnlySpan<string> names) => names[run.VisualRandom.Next(names.Length)];

    /// <param name="probability">How often the answer is yes, from 0 to 1.</param>
    bool DecideRandomly(double probability) => run.VisualRandom.NextDouble() < probability;
}
