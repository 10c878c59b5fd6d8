namespace Wemble.Meta;

public enum ItemDecorationVariation { FirstItem, SecondItem, ThirdItem, Random }

/// <summary>For developers who let the story play by itself: which tasks, how fast, and with which looks. One for the run.</summary>
public sealed class TaskPreviewModel
{
    public int startDayNumber = 1, startTaskNumber = 1, endDayNumber = 1, endTaskNumber = 1;
    public int speedOfTasks = 1;

    /// <summary>Seconds that a line stays, and that a choice takes.</summary>
    public int timeIntervalBetweenSteps = 2;
    public ItemDecorationVariation itemDecorationVariation;

    internal T Choose<T>(List<T> looks, Random chance) =>
        looks[itemDecorationVariation == ItemDecorationVariation.Random ? chance.Next(looks.Count) : Math.Min((int)itemDecorationVariation, looks.Count - 1)];
}
