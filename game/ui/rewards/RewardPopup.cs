using Wemble.Inventory;
using static Wemble.Host.Parts;

namespace Wemble.Ui;

/// <summary>Rewards from a treasure chest, on the map.</summary>
public sealed class RewardPopup : RewardDialog
{
    public const string Path = "popups/reward";

    const float Height = 430, Above = 700;
    const double FallSeconds = .7;

    Figure chest = null!;
    bool showsTasksAfter;

    protected override double FirstAfter => .2;
    protected override double BetweenSettling => .2;
    protected override bool WrappingStays => true;

    /// <summary>Right after the dialog was opened, in the frame that earned the rewards.</summary>
    /// <param name="shouldNotShowTaskPopup">False: the day's tasks follow it.</param>
    public void SetConfig(IEnumerable<RewardItem>? rewards, AnalyticsEventType eventType, bool shouldNotShowTaskPopup = true)
    {
        showsTasksAfter = !shouldNotShowTaskPopup;
        if (eventType == AnalyticsEventType.DirectPurchase) AnalyticsSourceSinkPref.ItemType = AnalyticsSourceSink.ItemTypeShop;
        Owe([.. rewards ?? []], UsualSource(eventType) is { } source ? source with { CountsHeartHours = true } : null);
    }

    /// <summary>For rewards that are owed already.</summary>
    public void SetConfig(Debt debt, bool shouldNotShowTaskPopup = true)
    {
        showsTasksAfter = !shouldNotShowTaskPopup;
        Present(debt);
    }

    /// <summary>Which chest: 0 the wooden one, else the royal one.</summary>
    public int RewardIndex { get; set; }

    protected override Component Wrapping()
    {
        chest = Figure("chest", Height, "idle");
        chest.Puppet.Skin = RewardIndex == 0 ? "oak" : "royal";
        return Layers(chest);
    }

    protected override void Started()
    {
        chest.Seat().Offset = new(0, -Above);
        WaitFor(chest.Slide(default, FallSeconds).With(Ease.OutBounce));
    }

    protected override IEnumerator<Wait> Unwrap()
    {
        PlindoAudio.Play(AudioLibrary.GIFT_BOX);
        bool isOpen = false;
        var opening = chest.Puppet.Play("open").OnEvent(name => isOpen |= name == "open");
        yield return Wait.Until(() => isOpen || opening.IsOver);
    }

    protected override void Leave()
    {
        if (showsTasksAfter) OnClose += () => Run.Get<Story>().ShowTasks?.Invoke();
        base.Leave();
    }
}
