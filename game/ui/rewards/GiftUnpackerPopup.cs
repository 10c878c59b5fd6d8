using System.Numerics;
using Wemble.AdsAnalytics;
using Wemble.Host;
using Wemble.Inventory;
using static Wemble.Host.Parts;

namespace Wemble.Ui;

/// <summary>The game's usual way to give something: a wrapped box drops in, and a tap bursts it open.</summary>
public sealed class GiftUnpackerPopup : RewardDialog
{
    public const string Path = "popups/gift-unpacker";

    const float Height = 420, SmallShare = .2f, Above = 220;
    const double WaitSeconds = .6, DropSeconds = 1;

    string skin = "";
    Vector3? from;
    Figure box = null!;
    Routine arrival = null!;

    /// <summary>Right after the dialog was opened, in the frame that earned the rewards.</summary>
    /// <param name="onFinished">Called when it closes.</param>
    /// <param name="skin">The colour of the box; empty: blue.</param>
    /// <param name="from">The caller's own box, from whose place this one comes.</param>
    public void SetConfig(IEnumerable<RewardItem> rewards, AnalyticsEventType eventType, Action? onFinished = null, string skin = "", Component? from = null)
    {
        Owe(rewards, SourceOf(eventType));
        Finished = onFinished;
        this.skin = skin;
        this.from = from?.Object.WorldPosition;
    }

    static RewardSource? SourceOf(AnalyticsEventType type) => type switch
    {
        AnalyticsEventType.VideoReward => new("VideoReward", "Default"),
        AnalyticsEventType.BeginnersLuck => new("BeginnersLuck", "BeginnersLuck"),
        AnalyticsEventType.Sunflower => new("Sunflower", "Sunflower"),
        _ => UsualSource(type),
    };

    protected override Component Wrapping()
    {
        box = Figure("gift-box", Height, "idle");
        box.Puppet.Skin = skin;
        return box;
    }

    protected override void Started()
    {
        base.Started();
        arrival = Begin(Arrive());
    }

    /// <summary>Small at first, from where it stood or from above; it lands with a bounce.</summary>
    IEnumerator<Wait> Arrive()
    {
        box.Seat().Offset = from is { } place ? WayFrom(place, box) : new(0, -Above);
        box.Object.Scale = new(SmallShare, SmallShare, 1);
        yield return Wait.Seconds(WaitSeconds);
        box.Slide(Vector2.Zero, DropSeconds).With(Ease.OutBack);
        yield return Wait.For(box.Object.ScaleTo(1, DropSeconds).With(Ease.OutBack));
        box.Puppet.Play("tap");
    }

    /// <summary>The player can't wait.</summary>
    void LandNow()
    {
        arrival.Stop();
        box.Object.StopMotion();
        box.Seat().Offset = Vector2.Zero;
        box.Object.Scale = Vector3.One;
    }

    protected override IEnumerator<Wait> Unwrap()
    {
        LandNow();
        bool isOpen = false;
        box.Puppet.Play("open").OnEvent(name => isOpen |= name == "open");
        PlindoAudio.Play(AudioLibrary.GIFT_BOX);
        yield return Wait.Until(() => isOpen);
    }
}
