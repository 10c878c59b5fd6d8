namespace Wemble.Level;

/// <summary>
/// How hard the level is by design. The dynamic difficulty depends on it. The player sees <see cref="DifficultyUi"/> instead. SAVE: don't
/// change the numbers, because level files store them.
/// </summary>
public enum DifficultyLevel
{
    None = 0, VeryEasy = 10, Easy = 20, Medium = 30, Hard = 40, VeryHard = 50,
}
