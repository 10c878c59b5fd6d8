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
/// Plays the game as a player does, from the first screen through levels and back to the map, by nothing but taps. It looks a few
/// times a second. Where nothing happens any more it says what it did last.
/// </summary>
/// <param name="readsAll">It skips nothing, and takes its time over every line of the story.</param>
public sealed class Traveller(Run run, bool readsAll = false)
{
    const double BetweenLooks = .25, Patience = 90, LookAround = 5, Glance = .7;
    const int Remembered = 12, MostLosses = 40, MostClaims = 20;
    const string Code = "nowruz";
    static readonly ImmutableArray<string> takings =
        ["claim", "claim mega prize", "take", "accept", "watch", "card 1", "card 2", "card 3", "join team", "give", "ask for hearts", "collect", "tab-find", "line"];
    static readonly TimeSpan breakForHearts = TimeSpan.FromHours(3);

    readonly Hand hand = new(run);
    readonly IBotMind mind = new PlannerMind(run.Get<BotChance>()), dreamer = new RandomMind(run.Get<BotChance>());
    readonly Queue<string> deeds = new();
    readonly HashSet<string> seenIcons = [];
    readonly Dictionary<(BasePopup?, string), int> taken = [];
    readonly Reader reader = new(run, readsAll);
    string lastSight = "";
    BasePopup? lastDialog;
    MetaGameController? entered;
    bool hasTappedOnTheMap;
    double sightSince, enteredAt, dialogSince;

    /// <summary>How often it taps just anything: 0 to 1.</summary>
    public double Curiosity { get; init; }

    /// <summary>How often it plays any group instead of the best: 0 to 1.</summary>
    public double Distraction { get; init; }

    /// <summary>Now and then it pays money.</summary>
    public bool Buys { get; init; }

    /// <summary>It types the code from the news, and visits the town's page and the sponsor's for their gifts.</summary>
    public bool FetchesGifts { get; init; }

    /// <summary>It opens every icon of the map once.</summary>
    public bool OpensIcons { get; set; }

    /// <summary>It doesn't begin this level.</summary>
    public int StopsAt { get; set; } = int.MaxValue;

    /// <summary>After the last level it wins so many in the contest, if it is let in.</summary>
    public int ContestWins { get; set; }

    public bool WantsToPlay => Stock.LastLevel < StopsAt
        || Met.GetValueOrDefault(nameof(WinPopup)) < ContestWins && (entered is not { IsGone: false } || run.Clock.Time < enteredAt + Patience);

    /// <summary>The contest has no end: who plays it before the last level never comes to that.</summary>
    bool HasWonAllLevels => Stock.LastLevel > run.Get<LevelSource>().LastLevel;

    public bool HasSeenAllIcons => MetaContainer.MetaGameController is { IsMapSeen: true } && Dialog == null && NextIcon(run.Root) == null;

    /// <summary>It spends its stars on tasks. Otherwise only where a lesson insists.</summary>
    public bool FollowsStory { get; init; }

    /// <summary>The dialogs that have come, with their number.</summary>
    public SortedDictionary<string, int> Met { get; } = new(StringComparer.Ordinal);

    public int IconsSeen => seenIcons.Count;

    /// <summary>For each entry of the map, the dialogs that opened before it had tapped anything there.</summary>
    public List<int> UnaskedByEntry { get; } = [];

    /// <summary>The player has left the game.</summary>
    public bool HasLeft => run.Get<GameExit>().IsRequested || run.Get<Restart>().IsRequested;

    bool WantsTheCode => FetchesGifts && StartGate.CanLoadGame && !Gifts.GiftCodeDatabase.HasUsedGiftCode(Code);

    static MetaInventory Stock => MainContainer.MetaInventory;
    static BasePopup? Dialog => MainContainer.PopupManager?.Top;

    /// <exception cref="TimeoutException">Nothing happens any more.</exception>
    public void Travel(Func<bool> isThere)
    {
        while (!isThere() && !HasLeft)
        {
            Look();
            run.Play(BetweenLooks);
            Remember(Dialog);
            NoticeStandstill();
        }
    }

    public void Travel(double seconds)
    {
        double end = run.Clock.Time + seconds;
        Travel(() => run.Clock.Time >= end);
    }

    void Remember(BasePopup? dialog)
    {
        if (dialog != null && dialog != lastDialog) Met[dialog.GetType().Name] = Met.GetValueOrDefault(dialog.GetType().Name) + 1;
        if (StartGate.CanLoadGame && MetaContainer.MetaGameController is { } map && map != entered)
        {
            (entered, enteredAt, hasTappedOnTheMap) = (map, run.Clock.Time, false);
            UnaskedByEntry.Add(0);
        }
        if (entered is { IsGone: false } && !hasTappedOnTheMap && dialog != null && lastDialog == null) UnaskedByEntry[^1]++;
        if (dialog != lastDialog) dialogSince = run.Clock.Time;
        lastDialog = dialog;
    }

    void NoticeStandstill()
    {
        string sight = $"{run.Scenes.Active}, {Dialog?.GetType().Name ?? "no dialog"}, level {Stock.LastLevel}, {CoreContainer.LevelManager?.MoveCount} moves, {Reader.Bookmark}";
        if (sight != lastSight) (lastSight, sightSince) = (sight, run.Clock.Time);
        else if (run.Clock.Time > sightSince + Patience)
            throw new TimeoutException($"Nothing happens any more: {sight}. Seed {run.Setup.Seed}; tapped last: {string.Join(", ", deeds)}.");
    }

    string Any(params ReadOnlySpan<string> names) => names[run.VisualRandom.Next(names.Length)];
    bool Likes(double share) => run.VisualRandom.NextDouble() < share;

    void Look()
    {
        if (MainContainer.LoadingCanvas.IsActive) return;
        if (Likes(Curiosity)) TryAnything();
        else if (reader.AttendToScene()) Note("on in a scene or lesson");
        else if (Ui.Spotlight.Shown is { } lesson) hand.TapAt(lesson.PlaceToClick);
        else if (MetaContainer.PreviewFeatureModel is { IsAssigned: true }) _ = Tap("tick") || Tap("return") || Likes(.05) && Tap("exit");
        else if (Dialog is { } dialog) Answer(dialog);
        else if (CoreContainer.LevelManager is { } level) Play(level.Grid);
        else if (WantsTheCode && Tap("icon-settings")) return;
        else if (OpensIcons && StartGate.CanLoadGame && run.Clock.Time < enteredAt + LookAround) return;
        else if (OpensIcons && NextIcon(run.Root) is { } icon && Tap(icon)) seenIcons.Add(icon);
        else if (FollowsStory && StartGate.CanLoadGame && Reader.HasSomethingToDo) Tap("task");
        else if ((WantsToPlay || !StartGate.CanLoadGame) && (readsAll || !Likes(.1) || !Tap("skip"))) Tap("play");
    }

    /// <summary>The name of one that wasn't opened yet.</summary>
    string? NextIcon(SceneObject below)
    {
        if (!below.Active) return null;
        if (below.Find<MapIcon>() != null || below.Name == "teams") return seenIcons.Contains(below.Name) ? null : below.Name;
        for (int i = 0; i < below.Children.Count; i++)
            if (NextIcon(below.Children[i]) is { } name) return name;
        return null;
    }

    void TryAnything()
    {
        if (Likes(.1)) GoBack();
        else Note(hand.TapAnything(run.VisualRandom));
    }

    void Answer(BasePopup dialog)
    {
        switch (dialog)
        {
            case LevelStartPanelManager: PrepareForLevel(); break;
            case BoosterUnlockPopup: Tap("take"); break;
            case TaskListPopup list when FollowsStory && reader.ChooseTask(list): Note("a task"); break;
            case LiveOps.TournamentUsernamePopup: Enter("Sara"); break;
            case HeartPopup: WaitForHearts(); break;
            case LosePopup: GoOnOrGiveUp(); break;
            case WinPopup or RewardDialog: Tap(Likes(.2) ? "double" : "go on"); break;
            case Passes.SeasonPassMainPopup when Buys && Take("ticket"): break;
            case Passes.SeasonPassVipPopup when Buys && Take("buy"): break;
            case PurchaseNoticePopup when Likes(.5): Tap("buy"); break;
            case Tournaments.TournamentLeaderboardPopup when HasWonAllLevels && WantsToPlay && Tap("play"): break;
            case Tournaments.TournamentStartPopup when WantsToPlay && Take(LocalizationTerms.General.Utils.Start): break;
            case SettingPopup2 when WantsTheCode: Tap("gift-code"); break;
            case Gifts.GiftCodePopup when WantsTheCode: Enter(Code); break;
            case Gifts.InstaHeartPopup or Offers.TavrinNativeAdPopup when FetchesGifts: Tap("visit"); break;
            case TestStoreSheet: Tap("pay"); break;
            default: GoOnOrBack(); break;
        }
    }

    void Enter(string text)
    {
        hand.TryTap("field");
        hand.TypeAnew(text);
        Tap("confirm");
    }

    /// <summary>A feature's dialog names the button that leads on. Before that it takes what is to be had there, each thing a few times at most.</summary>
    void GoOnOrBack()
    {
        if (run.Clock.Time < dialogSince + Glance) return;
        if (takings.Any(Take) || Buys && Likes(.15) && Take("buy")) return;
        if (!Take("go on")) GoBack();
    }

    bool Take(string name)
    {
        var deed = (Dialog, name);
        if (taken.GetValueOrDefault(deed) >= (name is "claim" or "take" or "go on" ? MostClaims : 1) || !Tap(name)) return false;
        (taken[deed], dialogSince) = (taken.GetValueOrDefault(deed) + 1, run.Clock.Time);
        return true;
    }

    void PrepareForLevel()
    {
        if (!WantsToPlay) GoBack();
        else if (Likes(.2)) Tap(Any("rocket", "bomb", "watch"));
        else Tap("play");
    }

    void WaitForHearts()
    {
        if (Likes(.2) && Tap("refill")) return;
        run.Clock.Shift(breakForHearts);
        GoBack();
    }

    void GoOnOrGiveUp()
    {
        if (run.Get<LevelAnalyticsPrefs>().GetLostCount(Stock.LastLevel) > MostLosses)
            throw new TimeoutException($"Level {Stock.LastLevel} is too hard: it was lost {MostLosses} times. Seed {run.Setup.Seed}.");
        Tap(Any(Stock.CurrentCoin >= CoreContainer.LevelLoss!.Offer.Price ? "continue" : "close", "watch", "close"));
    }

    void GoBack()
    {
        Note("the back key");
        hand.Key(EditKey.Back);
    }

    /// <summary>What can't be tapped yet is tapped at a later look.</summary>
    bool Tap(string name)
    {
        bool isOnTheMap = Dialog == null && StartGate.CanLoadGame;
        if (!hand.TryTap(name)) return false;
        hasTappedOnTheMap |= isOnTheMap;
        Note(name);
        return true;
    }

    void Note(string? deed)
    {
        if (deed == null) return;
        if (deeds.Count == Remembered) deeds.Dequeue();
        deeds.Enqueue(deed);
    }

    void Play(Grid grid)
    {
        var level = grid.LevelManager;
        if (level.recentlyStateChanged || !grid.AcceptsTaps || !grid.ChainManager.IsUpToDate) return;
        if (LessonTaps.Wanted(grid) is var (button, lit))
        {
            if (lit != null) Tap(lit);
            else _ = Tap(button!) || Tap("resume");  // the settings may lie over it
        }
        else if (grid.SelectedTool == null && Likes(.03)) Tap("tool-trowel");
        else if ((Likes(Distraction) ? dreamer : mind).Choose(grid) is { } cell) Tap(cell);
    }

    void Tap(Cell cell)
    {
        Note($"{cell.X},{cell.Y}");
        hand.TapAt(cell.Grid.Object.Parent!.FindBelow<Camera>()!.ToPixel(cell.WorldPosition));
    }
}
