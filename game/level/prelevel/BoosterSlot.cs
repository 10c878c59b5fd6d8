using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Level;

/// <summary>
/// The slot of one booster in the pre-level panel. A tap chooses the booster for the level, or offers to buy some if the player has none.
/// </summary>
sealed class BoosterSlot(PreLevelBooster booster, Slot slot, Tip tip, SlotAdvice advice, int level) : Component
{
    readonly string nameOfUnlockLevel = LevelName.Of(booster.UnlockLevel);

    public PreLevelBooster Booster { get; } = booster;
    public SceneObject SlotObject => slot.Object;

    /// <summary>Explains why the booster can't be chosen yet.</summary>
    public Tip Tip { get; } = tip;
    public SlotAdvice Advice { get; } = advice;
    public bool IsUnlocked => level >= Booster.UnlockLevel;

    /// <summary>Whether the player has chosen to use one from the stock.</summary>
    public bool IsChosen { get; set; }

    /// <summary>Whether the level starts with this booster. While the player has it endlessly, it is always used.</summary>
    public bool WillBeUsed => IsUnlocked && (IsChosen || Booster.IsEndless);

    public static Component Make(PreLevelBooster booster, int level, Look look, Action<BoosterSlot> tapped, out BoosterSlot behaviour)
    {
        BoosterSlot? made = null;
        var slot = Slot(booster.Picture, () => tapped(made!), look, size: 176);
        var tail = Icon("speech-tail-up").At(.5f, 1, 0, 36);
        tail.Object.Angle = 180;
        var bubble = Bubble(Speech(booster.Tip).OneLine()).Holding(tail).Wide(440).At(.5f, 0, 0, -150);
        var part = SlotAdvice.Around(slot, out var advice).Holding(bubble);
        made = part.Object.Add(new BoosterSlot(booster, slot, bubble.Object.Add(new Tip()), advice, level));
        behaviour = made;
        return part;
    }

    protected override void Started() => UpdateSlot();
    protected override void Frame() => UpdateSlot();

    void UpdateSlot()
    {
        if (!IsUnlocked) slot.Show(SlotState.Locked, labelText: nameOfUnlockLevel);
        else if (Booster.IsEndless) slot.Show(SlotState.Endless, labelText: TimeLeft);
        else if (IsChosen) slot.Show(SlotState.Chosen, Booster.Stock);
        else slot.Show(Booster.Stock > 0 ? SlotState.InStock : SlotState.Empty, Booster.Stock);
    }

    string TimeLeft => TimeUtil.FormatShort(Booster.EndlessUntil - Clock.Utc);
}
