using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Ui;

/// <summary>A place for a booster or tool, with a sign at its corner that says how the player has it.</summary>
public sealed class Slot(Button button, Component thing, LayersBox signs, Label strip, Component plate, Look look) : Component
{
    const float SignShare = .38f;

    SlotState state;
    int count;
    string words = "";

    public Button Button { get; } = button;
    public SlotState State => state;

    protected override void Created() => Dress();

    /// <param name="count">In stock.</param>
    /// <param name="words">On its strip: how long it is endless, or from when on it is open.</param>
    public void Show(SlotState state, int count = 0, string words = "")
    {
        if ((state, count, words) == (this.state, this.count, this.words)) return;
        (this.state, this.count, this.words) = (state, count, words);
        Dress();
    }

    void Dress()
    {
        Button.Look = state switch
        {
            SlotState.Chosen => Plain("slot-selected") with { Reach = 1.25f },
            SlotState.Closed => Plain("slot-locked" + Ending),
            SlotState.Endless => Plain("slot-infinite" + Ending),
            _ => ButtonLook.SlotOf(look),
        };
        thing.Object.Active = state != SlotState.Closed;
        strip.Text = state is SlotState.Endless or SlotState.Closed ? words : "";
        plate.Object.Active = state == SlotState.Closed && words != "";
        signs.Refill(() => [Sign()]);
    }

    string Ending => look == Look.Normal ? "-normal" : look.Ending;
    static ButtonLook Plain(string picture) => new(picture, Theme.Ink, default);

    Component? Sign()
    {
        float size = this.Seat().Width!.Value * SignShare;
        return state switch
        {
            SlotState.Empty => Icon("button-plus", size),
            SlotState.InStock => Badge(() => count, "badge-blue", size),
            SlotState.Chosen or SlotState.Endless => Icon("icon-check", size),
            SlotState.ForVideo => Wagging(Icon("badge-video", size)),
            _ => null,
        };
    }

    static Sprite Wagging(Sprite sign)
    {
        sign.Object.Value(-7, 7, .4, angle => sign.Object.Angle = (float)angle).With(Ease.InOutSine).Loop(-1, yoyo: true);
        return sign;
    }
}
