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
    const float SignShare = .38f;

    SlotState state;
    int count;
    string timeLeftOrUnlockLevel = "";

    public Button Button { get; } = button;
    public SlotState State => state;

    protected override void Created() => Redraw();

    /// <param name="count">How many of them the player has.</param>
    /// <param name="words">The text at the lower edge: how long the item is still free, or the level in which it is unlocked.</param>
    public void Show(SlotState state, int count = 0, string words = "")
    {
        if ((state, count, words) == (this.state, this.count, timeLeftOrUnlockLevel)) return;
        this.state = state;
        this.count = count;
        timeLeftOrUnlockLevel = words;
        Redraw();
    }

    void Redraw()
    {
        Button.Look = state switch
        {
            SlotState.Chosen => PlainLook("slot-selected") with { PictureScale = 1.25f },
            SlotState.Closed => PlainLook("slot-locked" + PictureEnding),
            SlotState.Endless => PlainLook("slot-infinite" + PictureEnding),
            _ => ButtonLook.SlotFor(look),
        };
        item.Object.Active = state != SlotState.Closed;
        label.Text = state is SlotState.Endless or SlotState.Closed ? timeLeftOrUnlockLevel : "";
        labelPlate.Object.Active = state == SlotState.Closed && timeLeftOrUnlockLevel != "";
        cornerSign.Refill(() => [Sign()]);
    }

    /// <summary>The end of the picture's name. These pictures are there in several colours.</summary>
    string PictureEnding => look == Look.Normal ? "-normal" : look.Ending;
    static ButtonLook PlainLook(string picture) => new(picture, Theme.Ink, default);

    Component? Sign()
    {
        float size = this.Layout().Width!.Value * SignShare;
        return state switch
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
