using Wemble.Inventory;
using static Wemble.Host.Parts;

namespace Wemble.Ui;

/// <summary>Gives rewards in a treasure chest. Used on the map.</summary>
public sealed class RewardPopup : RewardDialog
{
    public const string Path = "popups/reward";

    const float ChestHeight = 430, FallHeight = 700;
    const double FallSeconds = .7;

    Figure chest = null!;
    bool opensTaskList;

    /// <summary>Which chest is shown: 0 is the wooden one, every other number the royal one.</summary>
    public int RewardIndex { get; set; }

    protected override double SecondsBeforeFirstReward => 0;
    protected override double SecondsBetweenRewards => .2;
    protected override bool WrappingStays => true;

    /// <summary>
    /// Sets the rewards in the chest, and saves that the player gets them. Call this in the same frame as the purchase or win that brings
    /// them, so that both are saved together.
    /// </summary>
    /// <param name="shouldNotShowTaskPopup">If this is false, the list of the day's tasks opens after this dialog.</param>
    public void SetConfig(IEnumerable<RewardItem>? rewards, AnalyticsEventType eventType, bool shouldNotShowTaskPopup = true)
    {
        opensTaskList = !shouldNotShowTaskPopup;

        // After a purchase, reports name the shop as the player's current screen.
        if (eventType == AnalyticsEventType.DirectPurchase) AnalyticsSourceSinkPref.ItemType = AnalyticsSourceSink.ItemTypeShop;

        SaveAndShow([.. rewards ?? []], SourceOf(eventType));
    }

    /// <summary>For rewards that are already saved as a debt.</summary>
    public void SetConfig(Debt debt, bool shouldNotShowTaskPopup = true)
    {
        opensTaskList = !shouldNotShowTaskPopup;
        SetDebt(debt);
    }

    /// <summary>How these rewards are reported, with infinite hearts in hours. Null: the rewards aren't reported.</summary>
    static RewardSource? SourceOf(AnalyticsEventType type)
    {
        var source = UsualSource(type);
        return source == null ? null : source with { CountsHeartHours = true };
    }

    protected override Component Wrapping()
    {
        chest = Figure("chest", ChestHeight, "idle");
        chest.Puppet.Skin = RewardIndex == 0 ? "oak" : "royal";
        return Layers(chest);
    }

    protected override void Started()
    {
        chest.Layout().Offset = new(0, -FallHeight);
        IgnoreTapsDuring(chest.Slide(default, FallSeconds).With(Ease.OutBounce));
    }

    protected override IEnumerator<Wait> Unwrap()
    {
        PlindoAudio.Play(AudioLibrary.GIFT_BOX);
        // The rewards come out at the event "open" of the animation, not at its end.
        bool isOpen = false;
        var opening = chest.Puppet.Play("open").OnEvent(name => isOpen |= name == "open");
        yield return Wait.Until(() => isOpen || opening.IsOver);
    }

    protected override void Leave()
    {
        if (opensTaskList) OnClose += () => Run.Get<Story>().ShowTasks?.Invoke();
        base.Leave();
    }
}
