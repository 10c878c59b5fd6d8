namespace Wemble.Level;

/// <summary>How hard a level is; steers the dynamic difficulty. SAVE: level files store the numbers.</summary>
public enum DifficultyLevel
{
    None = 0, VeryEasy = 10, Easy = 20, Medium = 30, Hard = 40, VeryHard = 50,
}
