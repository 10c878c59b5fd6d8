using Wemble.Host;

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
                parts.Bonus.MoveCounterPlace = () => hud.PartOf(CoreHighlightItems.MovePanel)?.Object.WorldPosition ?? default;
            var stakes = parts.Root.Add(new LevelStakes(parts));
            parts.Root.Add(new LevelWin(parts, stakes, reports));
            parts.Root.Add(new LevelLoss(parts, stakes, reports));
        };
        run.Get<Templates>().Register(WinPopup.Path, o => o.Add(new WinPopup()));
        run.Get<Templates>().Register(LosePopup.Path, o => o.Add(new LosePopup()));
        run.Get<Templates>().Register(QuiteLevelPopup.Path, o => o.Add(new QuiteLevelPopup()));
        run.Scenes.Keep(run.Root.Make("unfinished level", o => o.Add(new UnfinishedLevel())));
    }
}
