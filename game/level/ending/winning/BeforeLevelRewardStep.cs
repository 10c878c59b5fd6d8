using Wemble.Host;

namespace Wemble.Level;

/// <summary>What was won, until the player has seen enough.</summary>
sealed class BeforeLevelRewardStep : BaseWinStep
{
    bool isSeen;

    public override IEnumerator<Wait> Show()
    {
        yield return Wait.Until(() => isSeen);
    }

    public override void Skip() => isSeen = true;
}
