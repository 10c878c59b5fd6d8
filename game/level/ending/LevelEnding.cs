namespace Wemble.Level;

/// <summary>Adds to each level scene what happens when the level is won, lost or left, and registers the dialogs for it.</summary>
static class LevelEnding
{
    public static void Register(Run run)
    {
        using var current = run.Enter();
        run.Get<LevelScene>().Built += AddToLevel;
        run.Get<Templates>().Register<WinPopup>(WinPopup.Path);
        run.Get<Templates>().Register<LosePopup>(LosePopup.Path);
        run.Get<Templates>().Register<QuiteLevelPopup>(QuiteLevelPopup.Path);
    }

    static void AddToLevel(LevelParts parts)
    {
        var reports = new LevelReports(parts.Level);
        parts.Start.BoardBuilt += reports.Began;
        var exit = parts.Root.Add(new LevelExit(parts.Level, reports));
        parts.Root.Add(new CloseQuestion(parts.Level));

        var settings = parts.Root.FindBelow<LevelSettings>();
        if (settings != null) settings.QuitWanted += exit.QuiteLevel;  // quits the level ("quite" is misspelt)

        // In the bonus time after a win, the unused moves fly from the move panel to the board.
        var hud = parts.Root.FindBelow<LevelHud>();
        if (hud != null)
            parts.Bonus.MoveCounterPlace = () => hud.PanelFor(CoreHighlightItems.MovePanel)?.Object.WorldPosition ?? default;

        parts.Root.Add(new LevelWin(parts, reports));
        parts.Root.Add(new LevelLoss(parts, reports));
    }

    /// <summary>
    /// Must be called after all rooms are set up, because features are told about a level that the last game left unfinished.
    /// </summary>
    public static void WatchForUnfinishedLevels(Run run) =>
        run.Scenes.KeepAcrossScenes(run.Root.Make("unfinished level", o => o.Add(new UnfinishedLevel())));
}
