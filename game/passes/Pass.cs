using Wemble.Foundation;
using Wemble.Level;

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

    /// <param name="counts">This level brings it points.</param>
    internal void Join(LevelStakes stakes, FeaturesType feature, Func<bool> counts, Func<string> noticeWords)
    {
        stakes.CaptionWaits.Add(feature, () => counts() ? !IsTutorialDone : null);
        stakes.LoseNotices.Add(feature, () => counts() && PointsAfterOneTimeLose < PointsInCurrentState
            ? LoseNotice.Fewer(noticeWords(), "gift-code", PointsInCurrentState, PointsAfterOneTimeLose) : null);
        stakes.GivenUp.Add(feature, () => MainContainer.LastLevelStateModel.LoseLastLevel |= counts());
        stakes.PaidOut.Add(feature, () =>
        {
            if (counts()) ClaimLevel();
        });
    }

    public void ClaimLevel()
    {
        CollectedPoint += PointsInCurrentState;
        PointClaimedFromLevel += PointsInCurrentState;
    }
}
