using Wemble.Host;
using Wemble.Inventory;
using static Wemble.Host.Parts;

namespace Wemble.Ui;

/// <summary>Rewards from a treasure chest, on the map.</summary>
public sealed class RewardPopup : RewardDialog
{
    public const string Path = "popups/reward";

    Figure chest = null!;

    protected override double BetweenSettling => .2;

    /// <summary>Right after the dialog was opened, in the frame that earned the rewards.</summary>
    public void SetConfig(IEnumerable<RewardItem> rewards, AnalyticsEventType eventType) =>
        Owe(rewards, UsualSource(eventType) is { } source ? source with { CountsHeartHours = true } : null);

    protected override Component Wrapping() => chest = Figure("chest", 430);

    protected override IEnumerator<Wait> Unwrap()
    {
        PlindoAudio.Play(AudioLibrary.GIFT_BOX);
        bool isOpen = false;
        var opening = chest.Puppet.Play("open").OnEvent(name => isOpen |= name == "open");
        yield return Wait.Until(() => isOpen || opening.IsOver);
    }
}
