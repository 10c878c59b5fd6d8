namespace Wemble.Passes;

/// <summary>A pass as a level sees it.</summary>
public abstract class Pass
{
    public bool IsCurrentlyActivated { get; set; }
    public bool IsPremiumPurchased { get; set; }

    /// <summary>It runs, and the player has only its free track.</summary>
    public bool NeedToBeConvert => IsCurrentlyActivated && !IsPremiumPurchased;

    /// <summary>False while it explains itself in a level.</summary>
    public bool IsTutorialDone { get; set; } = true;

    /// <summary>What the level brings when it is won now, and after it was given up once more.</summary>
    public int PointsInCurrentState { get; set; }
    public int PointsAfterOneTimeLose { get; set; }

    /// <summary>Brought since the map last showed them.</summary>
    public int PointClaimedFromLevel { get; private set; }
    public abstract int CollectedPoint { get; protected set; }

    public void ClaimLevel()
    {
        CollectedPoint += PointsInCurrentState;
        PointClaimedFromLevel += PointsInCurrentState;
    }
}
