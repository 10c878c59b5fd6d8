using Wemble.Board;
using Wemble.Foundation;
using Wemble.Host;
using Wemble.Level;
using Wemble.Ui;

namespace Wemble.Tests.Level;

public class ToolSlotTests
{
    [Theory]
    [InlineData(9, false)]
    [InlineData(10, true)]
    public void TheTrowelOpensAtLevelTenAndLeavesTheStock(int number, bool isOpen)
    {
        using var run = new Run(new() { Strict = true });
        using var here = run.Enter();
        Game.Prepare(run);
        MainContainer.MetaInventory.Trowel = 2;
        CoreContainer.GameLevelController.LoadedLevelNumber = number;
        LevelParts level = null!;
        run.Get<LevelScene>().Built += parts =>
        {
            level = parts;
            parts.Level.CurrentLevelData.HasTutorial = false;
        };
        run.Scenes.Open(LevelScene.Path);
        run.Play(seconds: 4);
        new Hand(run).Tap("tool-trowel");
        Assert.Equal(isOpen, level.Grid.SelectedTool is Trowel);
        if (!isOpen) return;
        level.Grid.GetCellAt(4, 4)!.OnCellClicked();
        run.Play(seconds: 3);
        Assert.Equal((1, 1), (MainContainer.MetaInventory.Trowel, level.Level.TrowelUse));
    }
}
