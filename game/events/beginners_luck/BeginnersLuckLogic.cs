namespace Wemble.Events;

/// <summary>Medals for levels won at the first try; a lost level takes them all. While it is off, nothing counts.</summary>
public sealed class BeginnersLuckLogic
{
    readonly Dictionary<int, int> attempts = [];

    public bool IsActive { get; set; }
    public bool IsPlayerReachedEnd { get; set; }
    public int MedalCount { get; private set; }

    bool Counts => IsActive && !IsPlayerReachedEnd;

    /// <summary>What losing the level would take.</summary>
    public int MedalsAtStake => Counts ? MedalCount : 0;

    public void OnLevelStart(int level)
    {
        if (Counts) attempts[level] = attempts.GetValueOrDefault(level) + 1;
    }

    public void OnWin(int level)
    {
        if (Counts && attempts.Remove(level, out int tries) && tries == 1) MedalCount++;
    }

    public void OnLevelLose()
    {
        if (Counts) MedalCount = 0;
    }
}
