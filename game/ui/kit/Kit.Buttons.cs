using static Wemble.Host.Parts;

namespace Wemble.Ui;

public static partial class Kit
{
    /// <summary>120 high and as wide as its words; <c>High</c> and <c>Wide</c> change that, and the words with it.</summary>
    public static Button Button(string words, Action tapped, ButtonLook? look = null) => Button(Text(words), tapped, look);

    /// <summary>With a price, a picture, several lines: <c>Button(Row(12, Icon("coin", 60), Text("900")), Buy)</c>.</summary>
    public static Button Button(Component face, Action tapped, ButtonLook? look = null)
    {
        var button = Part("button", new Button(look ?? ButtonLook.Primary)).Holding(face).Pad(36, 0);
        button.Tapped += tapped;
        return button;
    }

    /// <summary>A square one with a picture alone.</summary>
    public static Button IconButton(string picture, Action tapped, ButtonLook? look = null, float size = 92) =>
        Button(Icon(picture, size * .64f), tapped, look ?? ButtonLook.Secondary).Pad(0, 0).Size(size, size).Named(picture);

    /// <summary>With its word: in Persian the arrows alone would mean the way back.</summary>
    public static Button SkipButton(Action tapped) =>
        Button(Row(8, Text(LocalizationTerms.Story.Skip), Icon("icon-skip", 44).MirroredForRtl()), tapped, ButtonLook.Secondary).High(84).Pad(28, 0).Named("skip");

    public static Button CloseButton(Action tapped, Look? look = null)
    {
        var button = Part("close", new Button(new("button-close" + look?.Ending, Theme.White, default)) { Sound = AudioLibrary.BUTTON_CLOSE }).Size(92, 92);
        button.Tapped += tapped;
        return button;
    }

    /// <summary>Explains a dialog. It hangs on the upper corner that the cross leaves free.</summary>
    public static Button InfoButton(Action tapped)
    {
        var button = Part("info", new Button(new("info", Theme.White, default))).Size(84, 84);
        button.Tapped += tapped;
        return button;
    }

    public static Button PlusButton(Action tapped, float size = 58)
    {
        var button = Part("plus", new Button(new("button-plus", Theme.White, default))).Size(size, size);
        button.Tapped += tapped;
        return button;
    }

    /// <summary>A place for a booster or tool. <c>Show</c> says how the player has it.</summary>
    public static Slot Slot(string picture, Action tapped, Look? look = null, float size = 160)
    {
        var thing = Icon(picture, size * .7f);
        var signs = Layers().At(1, 1, size * .09f, size * .1f);
        var strip = WhiteText("", size * .2f, (look ?? Look.Normal).Outline).At(.5f, 1, 0, size * -.02f);
        var plate = Space(size * .94f, size * .28f).On((look ?? Look.Normal).Outline, size * .14f).At(.5f, 1, 0, size * -.01f);
        var button = Button(thing, tapped, ButtonLook.SlotOf(look ?? Look.Normal)).Pad(0, 0).Size(size, size).Holding(plate, strip, signs).Named(picture);
        return button.Object.Add(new Slot(button, thing, signs, strip, plate, look ?? Look.Normal));
    }
}
