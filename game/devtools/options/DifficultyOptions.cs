using System.ComponentModel;
using Wemble.Level;

namespace Wemble.DevTools;

[Category("DDA")]
sealed class DifficultyOptions(Run run)
{
    [Option("Shows or hides why this level is as hard as it is.", OptionPlace.Level)]
    public void ToggleDDADebugger() => run.Root.FindBelow<DifficultyManager>()!.ToggleDebugger();

    [Option("Counts a loss of this level.", OptionPlace.Level)]
    public void IncreaseDDALose() => DifficultyPref.IncreaseLoseCount(CoreContainer.LevelManager!.CurrentLevelData.LevelNumber);

    [Option("Counts a win in a row.", OptionPlace.Level)]
    public void IncreaseDDAWin() => DifficultyPref.IncreaseWinCount();

    [Option("Forgets how often this level was eased.", OptionPlace.Level)]
    public void ResetDDARound() => DifficultyPref.ResetRound();

    [Option("As if this level had first been played five days ago.", OptionPlace.Level)]
    public void SetFirstTime5Day() => DifficultyPref.LevelFirstTimePlayed = run.Clock.Now.AddDays(-5);

    [Option("The player counts as rich: a move less, harder refills.", OptionPlace.Level)]
    public void Set_User_Rich() => DifficultyPref.IsUserRich = true;

    [Option("The player does not count as rich.", OptionPlace.Level)]
    public void Set_User_Poor() => DifficultyPref.IsUserRich = false;
}
