namespace Wemble.Foundation;

/// <summary>The difficulty that the player sees on a level. The reward depends on it too. SAVE: level files contain the numbers.</summary>
public enum DifficultyUi
{
    Normal = 0, Difficult = 1, Super = 2,
}
