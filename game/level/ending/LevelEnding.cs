using Wemble.Host;
using Wemble.Ui;

namespace Wemble.Level;

/// <summary>Puts into each level what ends it.</summary>
static class LevelEnding
{
    public static void Register(Run run)
    {
        run.Get<LevelScene>().Built += parts =>
        {
            PopupManager.InFrontOf(parts.Camera);
            parts.Root.Add(new LevelExit());
            parts.Root.Add(new LevelWin(parts));
            parts.Root.Add(new LevelLoss(parts));
        };
        run.Get<Templates>().Register(WinPopup.Path, o => o.Add(new WinPopup()));
        run.Get<Templates>().Register(LosePopup.Path, o => o.Add(new LosePopup()));
    }
}
