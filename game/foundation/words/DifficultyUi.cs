namespace Wemble.Foundation;

/// <summary>The difficulty the player sees; also picks the reward. SAVE: level files store the numbers.</summary>
public enum DifficultyUi
{
    Normal = 0, Difficult = 1, Super = 2,
}
