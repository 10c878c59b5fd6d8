using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Level;

/// <summary>One of the three slots before a level: chosen by a tap, bought when none is left, closed until its level.</summary>
sealed class BoosterSlot(PreLevelBooster booster, Slot slot, Tip tip, SlotAdvice advice, int level) : Component
{
    readonly string opening = LevelName.Of(booster.UnlockLevel);

    public PreLevelBooster Booster { get; } = booster;
    public SceneObject Place => slot.Object;

    /// <summary>Says when it opens.</summary>
    public Tip Tip { get; } = tip;
    public SlotAdvice Advice { get; } = advice;
    public bool IsOpen => level >= Booster.UnlockLevel;

    /// <summary>The player takes one from the stock.</summary>
    public bool IsPicked { get; set; }

    /// <summary>What is endless is always taken along, as long as its time lasts.</summary>
    public bool IsChosen => IsOpen && (IsPicked || Booster.IsEndless);

    public static Component Make(PreLevelBooster booster, int level, Look look, Action<BoosterSlot> tapped, out BoosterSlot life)
    {
        BoosterSlot? made = null;
        var slot = Slot(booster.Picture, () => tapped(made!), look, size: 176);
        var tail = Icon("speech-tail-up").At(.5f, 1, 0, 36);
        tail.Object.Angle = 180;
        var bubble = Bubble(Speech(booster.Tip).OneLine()).Holding(tail).Wide(440).At(.5f, 0, 0, -150);
        var part = SlotAdvice.Around(slot, out var advice).Holding(bubble);
        life = made = part.Object.Add(new BoosterSlot(booster, slot, bubble.Object.Add(new Tip()), advice, level));
        return part;
    }

    protected override void Started() => Show();
    protected override void Frame() => Show();

    void Show()
    {
        if (!IsOpen) slot.Show(SlotState.Closed, words: opening);
        else if (Booster.IsEndless) slot.Show(SlotState.Endless, words: TimeLeft);
        else slot.Show(IsPicked ? SlotState.Chosen : Booster.Stock > 0 ? SlotState.InStock : SlotState.Empty, Booster.Stock);
    }

    string TimeLeft => TimeUtil.Shortest(Booster.EndlessUntil - Clock.Utc);
}
