using Wemble.Foundation;
using Wemble.Host;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Level;

/// <summary>One of the three slots before a level: chosen by a tap, bought when none is left, closed until its level.</summary>
sealed class BoosterSlot(PreLevelBooster booster, Slot slot, Tip tip, int level) : Component
{
    public PreLevelBooster Booster { get; } = booster;
    public SceneObject Place => slot.Object;

    /// <summary>Says when it opens.</summary>
    public Tip Tip { get; } = tip;
    public bool IsOpen => level >= Booster.OpensAt;
    public bool IsChosen { get; private set; }

    public static Component Make(PreLevelBooster booster, int level, Look look, Action<BoosterSlot> tapped, out BoosterSlot life)
    {
        BoosterSlot? made = null;
        var slot = Slot(booster.Picture, () => tapped(made!), look, size: 176);
        var bubble = Bubble(booster.Tip).At(.5f, 0, 0, -120).Wide(360);
        var part = Layers(slot, bubble);
        life = made = new BoosterSlot(booster, slot, bubble.Object.Add(new Tip()), level);
        part.Object.Add(made);
        return part;
    }

    protected override void Frame() => Show();

    /// <summary>What is endless is always taken along.</summary>
    public void Show()
    {
        if (IsOpen && Booster.IsEndless) IsChosen = true;
        var state = !IsOpen ? SlotState.Closed
            : Booster.IsEndless ? SlotState.Endless
            : IsChosen ? SlotState.Chosen
            : Booster.Stock > 0 ? SlotState.InStock : SlotState.Empty;
        slot.Show(state, Booster.Stock, state == SlotState.Endless ? TimeLeft : "");
    }

    string TimeLeft => TimeUtil.GetTimeStringWithDayOrTime(Booster.EndlessUntil - Clock.Utc);

    public void Toggle() => IsChosen = Booster.IsEndless || !IsChosen;

    /// <summary>It would help: after several losses of one level.</summary>
    public void Hint() => Begin(slot.Hint());
}
