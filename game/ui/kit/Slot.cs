using Wemble.Host;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Ui;

/// <summary>A place for a booster or tool, with a sign at its corner that says how the player has it.</summary>
public sealed class Slot(Button button, Component thing, LayersBox signs, Label strip, Look look) : Component
{
    const float SignShare = .38f;

    SlotState state;
    int count;
    string time = "";

    public Button Button { get; } = button;
    public SlotState State => state;

    protected override void Created() => Dress();

    /// <param name="count">In stock.</param>
    /// <param name="time">How long it is endless.</param>
    public void Show(SlotState state, int count = 0, string time = "")
    {
        if ((state, count, time) == (this.state, this.count, this.time)) return;
        (this.state, this.count, this.time) = (state, count, time);
        Dress();
    }

    /// <summary>Draws the eye to it, twice.</summary>
    public IEnumerator<Wait> Hint()
    {
        yield return Wait.Frame;
        for (int i = 0; i < 2; i++)
        {
            Object.Punch(new(.2f, .2f, 0), .5, swings: 3);
            Object.Throw("slot-hint");
            yield return Wait.Seconds(3);
        }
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
        strip.Text = state == SlotState.Endless ? time : "";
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
            SlotState.Chosen => Icon("icon-check", size),
            SlotState.ForFilm => Icon("badge-video", size),
            _ => null,
        };
    }
}
