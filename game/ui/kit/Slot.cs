using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Ui;

/// <summary>
/// A button for a booster or tool. A sign at its corner shows whether it is in stock, chosen, free for a while and so on.
/// </summary>
/// <param name="item">The picture of the booster or tool.</param>
/// <param name="cornerSign">Holds the sign at the corner.</param>
/// <param name="label">The text at the lower edge.</param>
/// <param name="labelPlate">The coloured plate behind that text.</param>
/// <param name="look">The colours of the level's difficulty.</param>
public sealed class Slot(Button button, Component item, LayersBox cornerSign, Label label, Component labelPlate, Look look) : Component
{
    int count;
    string labelText = "";

    public Button Button { get; } = button;
    public SlotState State { get; private set; }

    protected override void Created() => Redraw();

    /// <param name="count">How many of them the player has.</param>
    /// <param name="labelText">How long the item is still free, or the level in which it is unlocked.</param>
    public void Show(SlotState state, int count = 0, string labelText = "")
    {
        if ((state, count, labelText) == (State, this.count, this.labelText)) return;
        State = state;
        this.count = count;
        this.labelText = labelText;
        Redraw();
    }

    void Redraw()
    {
        Button.Look = State switch
        {
            SlotState.Chosen => PlainLook("slot-selected") with { PictureScale = 1.25f },
            SlotState.Locked => PlainLook("slot-locked" + PictureEnding),
            SlotState.Endless => PlainLook("slot-infinite" + PictureEnding),
            _ => ButtonLook.SlotFor(look),
        };
        item.Object.Active = State != SlotState.Locked;
        label.Text = State is SlotState.Endless or SlotState.Locked ? labelText : "";
        PlaceLabel();
        labelPlate.Object.Active = State == SlotState.Locked && labelText != "";  // the slot-infinite pictures already contain a plate
        cornerSign.Refill(() => [Sign()]);
    }

    /// <summary>
    /// Centres the label on its plate. The remaining time gets only the space beside the check mark, which would cover a part of it.
    /// </summary>
    void PlaceLabel()
    {
        float size = this.Layout().Width!.Value;
        bool isBesideSign = State == SlotState.Endless;
        float width = size * (isBesideSign ? .6f : .94f);
        float offset = isBesideSign ? size * -.1f : 0;
        label.Wide(width).At(x: .5f, y: .5f, dx: offset, dy: size * .355f);
    }

    static ButtonLook PlainLook(string picture) => new(picture, Theme.Ink, default);

    /// <summary>The end of the picture's name, for the pictures that each difficulty has in its own colour.</summary>
    string PictureEnding => look == Look.Normal ? "-normal" : look.Ending;

    Component? Sign()
    {
        float size = this.Layout().Width!.Value * .38f;
        return State switch
        {
            SlotState.Empty => Icon("button-plus", size),
            SlotState.InStock => Badge(() => count, "badge-blue", size),
            SlotState.Chosen or SlotState.Endless => Icon("icon-check", size),
            SlotState.ForVideo => Rocking(Icon("badge-video", size)),
            _ => null,
        };
    }

    /// <summary>Lets the sign rock from side to side, to draw attention.</summary>
    static Sprite Rocking(Sprite sign)
    {
        sign.Object.Animate(-7, 7, .4, angle => sign.Object.Angle = (float)angle).With(Ease.InOutSine).Loop(-1, yoyo: true);
        return sign;
    }
}
