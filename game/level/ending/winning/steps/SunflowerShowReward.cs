using Wemble.Events;
using Wemble.Foundation;
using Wemble.Host;
using Wemble.Ui;

namespace Wemble.Level;

/// <summary>The flower has reached one of its gifts.</summary>
sealed class SunflowerShowReward(EventSunflowerLogic flower) : BaseWinStep
{
    public override bool CanShowThisStep() => flower.IsActive && flower.Gifts.ContainsKey(flower.PassedLevels);

    public override IEnumerator<Wait> Show()
    {
        bool isTaken = false;
        string box = flower.Gifts.Keys.Count(height => height <= flower.PassedLevels) switch { 1 => "blue", 2 => "green", _ => "yellow" };
        MainContainer.PopupManager.ShowDialog<GiftUnpackerPopup>(GiftUnpackerPopup.Path)
            .SetConfig(flower.Gifts[flower.PassedLevels], AnalyticsEventType.Sunflower, () => isTaken = true, box);
        yield return Wait.Until(() => isTaken);
    }
}
