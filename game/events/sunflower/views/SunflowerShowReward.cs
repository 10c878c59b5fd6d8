using Wemble.Foundation;
using Wemble.Host;
using Wemble.Level;
using Wemble.Ui;

namespace Wemble.Events;

/// <summary>The flower has reached one of its gifts.</summary>
sealed class SunflowerShowReward(EventSunflowerLogic flower) : BaseWinStep
{
    static int Height => EventSunflowerPref.PassedLevels;

    public override bool CanShowThisStep() => EventSunflowerPref.IsSunflowerActive && flower.Gifts.ContainsKey(Height);

    public override IEnumerator<Wait> Show()
    {
        bool isTaken = false;
        string box = flower.Gifts.Keys.Count(at => at <= Height) switch { 1 => "blue", 2 => "green", _ => "yellow" };
        MainContainer.PopupManager.ShowDialog<GiftUnpackerPopup>(GiftUnpackerPopup.Path)
            .SetConfig(flower.Gifts[Height], AnalyticsEventType.Sunflower, () => isTaken = true, box);
        yield return Wait.Until(() => isTaken);
    }
}
