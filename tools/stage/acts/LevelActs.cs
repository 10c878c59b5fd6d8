using Wemble.Level;

namespace Wemble.Stage;

static class LevelActs
{
    /// <summary>Wins a level by reaching all its targets.</summary>
    [Act("won", Samples = ["", "--events --videos --level 61"])]
    public static void Win(Run run)
    {
        Acts.OpenLevel(run);
        var targets = CoreContainer.LevelManager!.Targets;
        foreach (var target in targets.GetTargets())
            while (!target.IsReached) targets.Decrease(target.Type, target.Color);
    }

    /// <summary>
    /// The player has run out of moves for the <c>--turn</c>th time in this level. Each time before, the player has paid coins to continue.
    /// </summary>
    [Act("lost", Samples = ["", "--events --videos --level 61"])]
    public static void Lose(Run run, Options options)
    {
        Acts.OpenLevel(run);
        MainContainer.MetaInventory.CurrentCoin = 100_000;
        for (int turn = 1; ; turn++)
        {
            CoreContainer.LevelManager!.MoveCount = 0;
            if (turn == options.Int("turn", 1)) return;
            run.PlayUntil(() => MainContainer.PopupManager.IsAnyDialogActive());
            run.Play(1);
            new Hand(run).Tap("continue");
            run.Play(2);
        }
    }

    [Act("quit", Samples = ["", "--events --videos --level 61"])]
    static void Quit(Run run)
    {
        Acts.OpenLevel(run);
        CoreContainer.LevelManager!.SpendMove();
        CoreContainer.LevelExit!.QuiteLevel();
    }

    [Act("close-window")]
    static void CloseWindow(Run run)
    {
        Acts.OpenLevel(run);
        CoreContainer.LevelManager!.SpendMove();
        run.Get<GameExit>().OnWindowCloseButton();
    }

    /// <summary>
    /// The player picks the rake in a level. With <c>--stock 0</c> the player has none, and the game offers to sell one for coins.
    /// </summary>
    [Act("tool", OpensDialog = false)]
    static void PickTool(Run run, Options options)
    {
        Acts.OpenLevel(run);
        MainContainer.MetaInventory.Rake = options.Int("stock", 3);
        new Hand(run).Tap("tool-rake");
    }

    [Act("win-gift")]
    static void WinGift(Run run, Options options)
    {
        Acts.OpenLevel(run);
        WinPopupRewardManager.ShowGiftAnimation(options.Int("step", 2), RewardActs.SampleRewards, finished: () => { });
    }

    /// <summary>
    /// The dialog before a level, while rockets fly to their slot. The bomb's slot shows how long the player has unlimited bombs.
    /// </summary>
    [Act("boosters")]
    static void Boosters(Run run)
    {
        Acts.OpenMap(run);
        MainContainer.MetaInventory.AddInfinityBomb(minutes: 2);
        var panel = MainContainer.PopupManager.ShowDialog<LevelStartPanelManager>(LevelStartPanelManager.Path);
        panel.SetCurrentLevel(22);
        run.Play(1);
        panel.ShowRocketsFlying();
    }

    [SwitchOn]
    static void SwitchTileCurrencyOn(Run run)
    {
        MainContainer.CurrencyInfoModel.IsActive = true;
        MainContainer.CurrencyInfoModel.Sprite = run.Get<Pictures>().Of("fair-blossom");
        MainContainer.CurrencyCollectionModel.MaxCount = 12;
        MainContainer.CurrencyCollectionModel.Chance = 10;
    }
}
