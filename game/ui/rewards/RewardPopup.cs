using Wemble.Host;
using Wemble.Inventory;
using static Wemble.Host.Parts;

namespace Wemble.Ui;

/// <summary>Rewards from a treasure chest, on the map.</summary>
public sealed class RewardPopup : RewardDialog
{
    public const string Path = "popups/reward";

    const double CreakSeconds = .45;

    Sprite chest = null!;

    protected override double BetweenSettling => .2;

    /// <summary>Right after the dialog was opened, in the frame that earned the rewards.</summary>
    public void SetConfig(IEnumerable<RewardItem> rewards, AnalyticsEventType eventType) =>
        Owe(rewards, UsualSource(eventType) is { } source ? source with { CountsHeartHours = true } : null);

    protected override Component Wrapping() => chest = Icon("chest", 480);

    protected override IEnumerator<Wait> Unwrap()
    {
        PlindoAudio.Play(AudioLibrary.GIFT_BOX);
        yield return Wait.For(chest.Object.Shake(8, CreakSeconds));
        chest.Picture = Run.Get<Pictures>().Of("chest-open");
        chest.Object.Punch(new(.12f, .12f, 0), .4, swings: 2);
        Object.Throw("stars");
    }
}
