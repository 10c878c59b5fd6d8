using Wemble.Level;
using Wemble.LocalServices;
using Wemble.Meta;
using Wemble.Stage;
using Wemble.Ui;

namespace Wemble.Tests.Tournaments;

/// <summary>
/// The whole game with a server, on a Tuesday. Disposing it ends the game as if it were killed: only what was saved before is kept.
/// </summary>
sealed class ContestGame : InsideRun
{
    public static readonly DateTimeOffset Tuesday = new(2026, 3, 24, 8, 0, 0, TimeSpan.Zero);

    /// <param name="level">0 means that the player has finished all levels.</param>
    public ContestGame(int level = 0, string? name = "Sara", World? world = null, string? data = null, DateTimeOffset? now = null,
        TimeZoneInfo? zone = null)
        : base(new() { Strict = true, Data = data, StartsAt = now ?? Tuesday, Zone = zone ?? TimeZoneInfo.Utc, Unseen = true })
    {
        World = Run.WithServer(world);
        Game.Prepare(Run);
        ABTestRepository.SaveAdvertisementId($"DEVICE_ID_of_{name}");
        if (name != null) (TournamentPref.Username, TournamentPref.Avatar) = (name, "25");
        MainContainer.MetaInventory.LastLevel = level == 0 ? Run.Get<LevelSource>().LastLevel + 1 : level;
        Run.Step();
    }

    public World World { get; }
    public static BasePopup? Top => MainContainer.PopupManager?.Top;
    public static int Coins => MainContainer.MetaInventory.CurrentCoin;
    public static int CoinsEarned => Coins + MainContainer.OwedRewards.AmountLeft(RewardType.Coin);

    public void OpenMap()
    {
        StoryRehearsal.SkipTheOpening();
        var load = Run.Scenes.Open("Meta");
        Until("the map is open", () => load.IsDone && MetaContainer.MetaGameController!.IsMapSeen);
        Run.Play(1);
        MainContainer.PopupManager.RemoveAllDialogs();
    }

    public T Show<T>(string path) where T : BasePopup
    {
        var dialog = MainContainer.PopupManager.ShowDialog<T>(path);
        Run.Play(.5);
        return dialog;
    }

    public void Tap(string name) => Until($"'{name}' is tapped", () => Hand.TryTap(name));

    /// <summary>Waits until this dialog is open, and closes dialogs of other features that come before it.</summary>
    public T WaitFor<T>() where T : BasePopup
    {
        Until($"{typeof(T).Name} is on top", () =>
        {
            if (Top is not (null or T or LoadingPopup)
                && Top.GetType().Namespace is not ("Wemble.Tournaments" or "Wemble.LiveOps" or "Wemble.Ui" or "Wemble.Level"))
                MainContainer.PopupManager.RemoveLastDialog();
            return Top is T;
        });
        Run.Play(.4);
        return (T)Top!;
    }

    public void UnpackGift()
    {
        var gift = WaitFor<GiftUnpackerPopup>();
        Until("the gift is unpacked", () => gift.IsGone || (Hand.TryTap("go on") && gift.IsGone));
    }

    /// <summary>Starts the level of the open pre-level panel, and waits until the board can be played.</summary>
    public LevelManager Play()
    {
        var before = CoreContainer.LevelManager;
        WaitFor<LevelStartPanelManager>().StartCurrentLevel();
        Until("the level is open", () => CoreContainer.LevelManager is { LoadingState.Any: false, Grid.IsSettled: true } level
            && level != before);
        return CoreContainer.LevelManager!;
    }

    public void Win(LevelManager level)
    {
        foreach (var target in level.Targets.GetTargets())
            while (!target.IsReached) level.Targets.Decrease(target.Type, target.Color);
        Until("the win's dialog is open", () => !Hand.TryTap("hurry") && Top is WinPopup);
        Run.Play(.5);
    }

    public void GoOnToTheMap() => Until("the map is open", () => !Hand.TryTap("go on") && Run.Scenes.IsOpen("Meta"));

    /// <summary>Makes the next request to this path go wrong, in one of the ways of <see cref="Troubles"/>.</summary>
    public static Fault Trouble(string path, string kind) => kind switch
    {
        "offline" => new(path) { IsUnreachable = true, Times = 1 },
        "500" => new(path) { Status = 500, Times = 1 },
        "half" => new(path) { IsCutInHalf = true, Times = 1 },
        "lost" => new(path) { LosesReply = true, Times = 1 },
        "late" => new(path) { LateSeconds = 45, Times = 1 },
        "done, but heard too late" => new(path) { LateSeconds = 14, BytesPerSecond = 1, Times = 1 },
        _ => new(path) { NeverAnswers = true, Times = 1 },
    };

    public static TheoryData<string> Troubles => ["offline", "500", "half", "lost", "never", "late", "done, but heard too late"];

    public override void Dispose()
    {
        Run.Get<Prefs>().CloseWithoutSaving();
        base.Dispose();
    }
}
