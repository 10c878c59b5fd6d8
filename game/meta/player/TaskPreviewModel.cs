namespace Wemble.Meta;

public enum ItemDecorationVariation { FirstItem, SecondItem, ThirdItem, Random }

/// <summary>
/// Settings for developers who let the story play without input: which tasks play, how fast, and which looks are chosen.
/// </summary>
public sealed class TaskPreviewModel
{
    public int startDayNumber = 1, startTaskNumber = 1, endDayNumber = 1, endTaskNumber = 1;
    public int speedOfTasks = 1;

    /// <summary>How many seconds a line of dialogue is shown, and how many seconds pass before a look is chosen.</summary>
    public int timeIntervalBetweenSteps = 2;
    public ItemDecorationVariation itemDecorationVariation;

    internal int ChooseLook(List<int> looks, Random random)
    {
        bool isRandom = itemDecorationVariation == ItemDecorationVariation.Random;
        int index = isRandom ? random.Next(looks.Count) : Math.Min((int)itemDecorationVariation, looks.Count - 1);
        return looks[index];
    }
}
