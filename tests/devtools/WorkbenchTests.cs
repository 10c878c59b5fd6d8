using Wemble.DevTools;
using Wemble.Inventory;
using Wemble.Level;
using Wemble.Meta;
using Wemble.Stage;
using Wemble.Tests.Level;

namespace Wemble.Tests.DevTools;

public class WorkbenchTests
{
    static PlayedLevel OpenMapScene(bool isForDevelopers = false)
    {
        var game = new PlayedLevel(number: 0);
        PanelSwitch.SetUp(game.Run, isForDevelopers);
        Acts.OpenMap(game.Run);
        return game;
    }

    static void RunOptions(PlayedLevel game, string words)
    {
        foreach (string word in words.Split(' ')) Assert.True(OptionCommand.SetOrRun(game.Run, word), game.Run.Log.LastOrDefault());
    }

    [Fact]
    public void OptionCanBeChosenByKeysWhichTheGameDoesNotReceive()
    {
        using var game = OpenMapScene(isForDevelopers: true);
        game.Run.Get<DebugOptionSet>().Find("ItemValue").Set("250");
        game.Hand.Key(EditKey.F12);
        game.Run.Play(.1);
        game.Hand.Type("set_co");
        game.Hand.Key(EditKey.Enter);
        Assert.Equal(250, game.Inventory.CurrentCoin);

        game.Hand.Key(EditKey.Back);
        game.Run.Play(.5);
        Assert.Equal((false, null), (game.Hand.Sees("All groups"), game.Dialog));
    }

    [Fact]
    public void PlayersHaveNoDeveloperPanel()
    {
        using var game = OpenMapScene();
        game.Hand.Key(EditKey.F12);
        game.Run.Play(.1);
        Assert.False(game.Hand.Sees("All groups") || game.Hand.TryTap("workbench"));
    }

    [Theory]
    [InlineData("ItemValue=20001", "0 to 20000")]
    [InlineData("ItemValue=many", "0 to 20000")]
    [InlineData("SetCoins", "Inventory.SetCoin")]
    public void InvalidOptionIsRefusedWithAHint(string word, string hint)
    {
        using var game = new PlayedLevel(number: 0);
        Assert.Contains(hint, Assert.Throws<FormatException>(() => OptionCommand.SetOrRun(game.Run, word)).Message);
    }

    [Fact]
    public void OptionCanWinALevelOnlyOnceAndNotFromTheMap()
    {
        using var game = new PlayedLevel();
        RunOptions(game, "FastWin FastWin Fast_Lose");
        game.Until(() => game.Dialog is WinPopup);
        game.TapOnToTheMap();
        Assert.False(OptionCommand.SetOrRun(game.Run, "FastWin"));
        Assert.Equal((5, 1), (game.Inventory.LastLevel, game.Inventory.CurrentStar));
    }

    [Fact]
    public void OptionSkipsToATaskAndIgnoresATaskThatDoesNotExist()
    {
        using var game = OpenMapScene();
        var store = game.Run.Get<MetaDataRepository>();
        RunOptions(game, "Day=7 TaskIndex=3 CreateAllItemBeforeTask TaskIndex=99 CreateAllItemBeforeTask");
        Assert.Equal(7, store.GetCurrentDay());
        Assert.Contains(store.FindDayModel(7)!.Tasks[2], store.CurrentTasks);
    }

    [Fact]
    public void PausedPreviewStopsAfterItsTaskAndRestoresTheClock()
    {
        using var game = OpenMapScene();
        var clock = game.Run.Clock;
        var previewer = TaskPreviewer.Current!;
        var model = TaskPreviewer.GetTaskPreviewModel();
        model.startTaskNumber = 2;
        model.endTaskNumber = 6;
        model.speedOfTasks = 4;
        model.timeIntervalBetweenSteps = 1;
        int played = 0;
        previewer.Played += _ => played++;
        previewer.PreviewTasks();
        game.Until(() => played == 1);
        game.Run.Play(.2);
        Assert.Equal((4, .005), (clock.Scale, clock.StepSeconds));
        previewer.PauseTheTaskPreviewExecution();
        game.Until(() => !previewer.IsRunning);
        Assert.Equal((2, 1, .02), (played, clock.Scale, clock.StepSeconds));

        previewer.PreviewTasks();
        game.Start(4);
        Assert.Equal((1, .02), (clock.Scale, clock.StepSeconds));
    }

    [Theory]
    [InlineData("saffron", 3000, 0)]
    [InlineData("saffron 250", 2250, 0)]
    [InlineData("saffron  250", 2000, 0)]
    [InlineData("saffron goodnight", 2000, 0)]
    [InlineData("saffron -99999", 0, 0)]
    [InlineData("saffron 2147483647", MetaInventory.MaxCount, 0)]
    [InlineData("Saffron", 2000, 0)]
    [InlineData("meteor", 2000, 10)]
    public void CodeWordsAddCoinsOrStars(string text, int coins, int stars)
    {
        using var game = new PlayedLevel(number: 0);
        Assert.NotNull(DeveloperCodes.Current.Apply(text));
        Assert.Equal((coins, stars), (game.Inventory.CurrentCoin, game.Inventory.CurrentStar));
    }

    [Theory]
    [InlineData(.4, true)]
    [InlineData(.6, false)]
    public void SixQuickTapsOnTheGamesNameOpenTheCodeDialog(double lastPause, bool opens)
    {
        using var game = OpenMapScene();
        MainContainer.PopupManager.ShowDialog<SettingGamePopUp>(SettingGamePopUp.Path);
        foreach (double pause in new[] { 1, .4, .4, .4, .4, lastPause })
        {
            game.Run.Play(pause);
            game.Hand.Tap("logo");
        }
        game.Run.Play(1);
        Assert.Equal(opens, game.Dialog is CheatDialog);
    }
}
