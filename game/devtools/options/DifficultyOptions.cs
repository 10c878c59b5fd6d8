/*
 * Changes the stored figures behind the dynamic difficulty while a level is open. Except for the
 * debugger switch, the options write to DifficultyPref and leave the running level alone.
 */
using System.ComponentModel;
using Wemble.Level;

namespace Wemble.DevTools;

/// <summary>Options for the dynamic difficulty (DDA), which makes levels easier or harder for this player.</summary>
[Category("DDA")]
sealed class DifficultyOptions(Run run)
{
    /// <summary>
    /// The manager is looked up in the scene at each call and must exist there, hence the
    /// restriction to levels.
    /// </summary>
    [Option("Shows or hides what has made this level easier or harder.", OptionPlace.Level)]
    public void ToggleDDADebugger() => run.Root.FindBelow<DifficultyManager>()!.ToggleDebugger();

    /// <summary>
    /// Losses are counted per level number, whereas the win count below takes none.
    /// </summary>
    [Option("Counts one more loss of this level.", OptionPlace.Level)]
    public void IncreaseDDALose() => DifficultyPref.IncreaseLoseCount(CoreContainer.LevelManager!.CurrentLevelData.LevelNumber);

    [Option("Counts one more win in a row.", OptionPlace.Level)]
    public void IncreaseDDAWin() => DifficultyPref.IncreaseWinCount();

    [Option("Forgets how often this level was made easier.", OptionPlace.Level)]
    public void ResetDDARound() => DifficultyPref.ResetRound();

    /// <summary>
    /// Uses the run's clock, so the five days also hold when that clock differs from the system's.
    /// </summary>
    [Option("Pretends that the player first played this level five days ago.", OptionPlace.Level)]
    public void SetFirstTime5Day() => DifficultyPref.LevelFirstTimePlayed = run.Clock.Now.AddDays(-5);

    [Option("Counts the player as rich. Levels are harder for rich players.", OptionPlace.Level)]
    public void Set_User_Rich() => DifficultyPref.IsUserRich = true;

    [Option("No longer counts the player as rich.", OptionPlace.Level)]
    public void Set_User_Poor() => DifficultyPref.IsUserRich = false;
}
