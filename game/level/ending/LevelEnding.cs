namespace Wemble.Level;

/// <summary>Puts into each level what ends it.</summary>
static class LevelEnding
{
    public static void Register(Run run)
    {
        using var here = run.Enter();
        run.Get<LevelScene>().Built += parts =>
        {
            var reports = new LevelReports(parts.Level);
            parts.Start.BoardBuilt += reports.Began;
            var exit = parts.Root.Add(new LevelExit(parts.Level, reports));
            parts.Root.Add(new CloseQuestion(parts.Level));
            if (parts.Root.FindBelow<LevelSettings>() is { } settings) settings.QuitWanted += exit.QuiteLevel;
            if (parts.Root.FindBelow<LevelHud>() is { } hud)
                parts.Bonus.MoveCounterPlace = () => hud.PanelFor(CoreHighlightItems.MovePanel)?.Object.WorldPosition ?? default;
            parts.Root.Add(new LevelWin(parts, reports));
            parts.Root.Add(new LevelLoss(parts, reports));
        };
        run.Get<Templates>().Register<WinPopup>(WinPopup.Path);
        run.Get<Templates>().Register<LosePopup>(LosePopup.Path);
        run.Get<Templates>().Register<QuiteLevelPopup>(QuiteLevelPopup.Path);
    }

    /// <summary>After every room has set itself up: features hear of a level that the last game broke off.</summary>
    public static void WatchForUnfinishedLevels(Run run) =>
        run.Scenes.KeepAcrossScenes(run.Root.Make("unfinished level", o => o.Add(new UnfinishedLevel())));
}
