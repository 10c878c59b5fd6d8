using System.Globalization;
using Wemble.AdsAnalytics;
using Wemble.Events;
using Wemble.Foundation;
using Wemble.Host;
using Wemble.Inventory;
using Wemble.Level;
using Wemble.Passes;
using Wemble.Ui;

namespace Wemble.Stage;

/// <summary>Brings about what takes a player some time, and saves pictures of what follows.</summary>
static class ActCommand
{
    static readonly RewardItem[] rewards =
    [
        new(RewardType.Coin, 250), new(RewardType.InfiniteHeart, 90), new(RewardType.Rocket, 3), new(RewardType.Rake, 1), new(RewardType.InfiniteBomb, 60), new(RewardType.Star, 2),
    ];

    public static int Run(Options options)
    {
        using var run = options.NewRun();
        using var here = run.Enter();
        run.Logged += Console.Error.WriteLine;
        run.Get<Screen>().Resize(options.Size);
        Game.Prepare(run);
        run.Get<Localization>().Language = options.Language == "fa" ? Localization.WemblePersian : Localization.WembleEnglish;
        run.Get<RewardedVideos>().EndAtOnce = options.Has("videos");
        CoreContainer.GameLevelController.LoadedLevelNumber = MainContainer.MetaInventory.LastLevel = options.Int("level", 4);
        if (options.Has("events")) SwitchEventsOn(run);
        if (options.Has("tournament")) CoreContainer.GameLevelController.LevelTypeData = LevelType.EndLevelTournament;
        switch (options.Words.FirstOrDefault())
        {
            case "won": Play(run); Win(); break;
            case "lost": Play(run); Lose(run, options.Int("turn", 1)); break;
            case "quit": Play(run); CoreContainer.LevelManager!.SpendMove(); CoreContainer.LevelExit!.QuiteLevel(); break;
            case "gift": OpenMap(run); GiveGift(options); break;
            case "chest": OpenMap(run); MainContainer.PopupManager.ShowDialog<RewardPopup>(RewardPopup.Path).SetConfig(Rewards(options), AnalyticsEventType.None); break;
            case "prize": OpenMap(run); ShowPrize(options); break;
            case "dialog": OpenMap(run); SampleDialogs.Show(run, options.Words[^1]); break;
            case "star": MainContainer.MetaInventory.CurrentStar = options.Int("stars", 0); OpenMap(run); MainContainer.MetaInventory.CurrentStar++; break;
            default: return Program.Fail("What? stage act won|lost|quit|gift|chest|prize|star|dialog NAME");
        }
        if (!options.Has("atonce") && options.Words[0] != "star" && !run.PlayUntil(() => MainContainer.PopupManager.IsAnyDialogActive())) return Program.Fail("No dialog has opened.");
        Save(run, options);
        return 0;
    }

    static void SwitchEventsOn(Run run)
    {
        (HotStreakPref.IsActive, HotStreakPref.Level) = (true, 2);
        Pass pass = MainContainer.SeasonPassContainer;
        (pass.IsCurrentlyActivated, pass.PointsInCurrentState, pass.PointsAfterOneTimeLose) = (true, 5, 3);
        MainContainer.MetaInventory.Booster5ExtraMoves = 2;
        (MainContainer.CurrencyInfoModel.IsActive, MainContainer.CurrencyInfoModel.Sprite) = (true, run.Get<Pictures>().Of("pine-cone"));
        var bank = run.Get<PiggyBankLogic>();
        (bank.IsActive, bank.MaxCapacity, bank.LevelCountMustPass) = (true, 3000, 5);
        var flower = run.Get<EventSunflowerLogic>();
        (EventSunflowerPref.IsSunflowerActive, EventSunflowerPref.PassedLevels, flower.Gifts[8]) = (true, 7, rewards[..2]);
    }

    static void OpenMap(Run run)
    {
        run.Scenes.Open("Meta");
        run.Play(3);
        MainContainer.PopupManager.RemoveAllDialogs();
    }

    static void Play(Run run)
    {
        run.Scenes.Open(LevelScene.Path);
        run.PlayUntil(() => CoreContainer.LevelManager is { LoadingState.Any: false, Grid.IsSettled: true });
    }

    static void Win()
    {
        var targets = CoreContainer.LevelManager!.Targets;
        foreach (var target in targets.GetTargets())
            while (!target.IsReached) targets.Decrease(target.Type, target.Color);
    }

    /// <summary>Again and again: the player pays to go on.</summary>
    static void Lose(Run run, int turn)
    {
        MainContainer.MetaInventory.CurrentCoin = 100_000;
        for (int i = 1; ; i++)
        {
            CoreContainer.LevelManager!.MoveCount = 0;
            if (i == turn) return;
            run.PlayUntil(() => MainContainer.PopupManager.IsAnyDialogActive());
            run.Play(1);
            new Hand(run).Tap("continue");
            run.Play(2);
        }
    }

    static IEnumerable<RewardItem> Rewards(Options options) => rewards.Take(options.Int("count", 3));

    static void GiveGift(Options options) =>
        MainContainer.PopupManager.ShowDialog<GiftUnpackerPopup>(GiftUnpackerPopup.Path).SetConfig(
            options.Has("cosmetic") ? Rewards(options).Prepend(new(RewardType.Cosmetic, 1) { TaskModel = new(1, "iso-divan") }) : Rewards(options),
            AnalyticsEventType.None, skin: options.Text("skin", ""));

    static void ShowPrize(Options options) =>
        MainContainer.PopupManager.ShowDialog<RewardControllerPopup>(RewardControllerPopup.Path).ConfigPopup(new()
        {
            Title = LocalizationTerms.General.Feature.Cat.Name, Figure = "cat-walking", CommonRewards = [.. Rewards(options)],
        });

    /// <summary>Moments are seconds after the dialog has opened: a picture of each. Words between them are tapped.</summary>
    static void Save(Run run, Options options)
    {
        string file = options.Text("out", $"out/{options.Words[0]}.png");
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(file))!);
        double time = 0;
        int number = 0;
        foreach (string moment in options.Text("at", "1.5").Split(','))
        {
            if (!double.TryParse(moment, CultureInfo.InvariantCulture, out double at))
            {
                new Hand(run).Tap(moment);
                continue;
            }
            run.Play(at - time);
            time = at;
            string name = ++number == 1 ? file : Path.ChangeExtension(file, $"{number}.png");
            File.WriteAllBytes(name, run.TakePicture());
            Console.WriteLine(name);
        }
    }
}
