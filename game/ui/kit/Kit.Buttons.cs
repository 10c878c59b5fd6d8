using static Wemble.Host.Parts;

namespace Wemble.Ui;

public static partial class Kit
{
    /// <summary>
    /// A button with a text. It is 120 high and as wide as its text needs. <c>High</c> and <c>Wide</c> change that. The size of the text
    /// depends on the height.
    /// </summary>
    public static Button Button(string words, Action tapped, ButtonLook? look = null) => Button(Text(words), tapped, look);

    /// <summary>A button with other content, such as a price: <c>Button(Row(12, Icon("coin", 60), Text("900")), Buy)</c>.</summary>
    public static Button Button(Component content, Action tapped, ButtonLook? look = null)
    {
        var button = Part("button", new Button(look ?? ButtonLook.Primary)).Holding(content).Pad(36, 0);
        button.Tapped += tapped;
        return button;
    }

    /// <summary>A square button with only a picture.</summary>
    public static Button IconButton(string picture, Action tapped, ButtonLook? look = null, float size = 92) =>
        Button(Icon(picture, size * .64f), tapped, look ?? ButtonLook.Secondary).Pad(0, 0).Size(size, size).Named(picture);

    /// <summary>A button with the word "skip" and arrows. Without the word, Persian players would read the arrows as "back".</summary>
    public static Button SkipButton(Action tapped) =>
        Button(Row(8, Text(LocalizationTerms.Story.Skip), Icon("icon-skip", 44).MirroredForRtl()), tapped, ButtonLook.Secondary)
            .High(84).Pad(28, 0).Named("skip");

    /// <summary>The cross that closes a dialog.</summary>
    public static Button CloseButton(Action tapped, Look? look = null)
    {
        var buttonLook = new ButtonLook("button-close" + look?.Ending, Theme.White, default);
        var button = Part("close", new Button(buttonLook) { Sound = AudioLibrary.BUTTON_CLOSE }).Size(92, 92);
        button.Tapped += tapped;
        return button;
    }

    /// <summary>The button that opens an explanation of the dialog. Place it at the upper corner opposite the close button.</summary>
    public static Button InfoButton(Action tapped)
    {
        var button = Part("info", new Button(new("info", Theme.White, default))).Size(84, 84);
        button.Tapped += tapped;
        return button;
    }

    /// <summary>The small plus on a counter, with which the player gets more.</summary>
    public static Button PlusButton(Action tapped, float size = 58)
    {
        var button = Part("plus", new Button(new("button-plus", Theme.White, default))).Size(size, size);
        button.Tapped += tapped;
        return button;
    }

    /// <summary>A button for a booster or tool. Call <c>Show</c> on it to set whether it is in stock, chosen, locked and so on.</summary>
    public static Slot Slot(string picture, Action tapped, Look? look = null, float size = 160)
    {
        look ??= Look.Normal;
        var item = Icon(picture, size * .7f);

        // Slot.Show fills the sign and the label, and places the label.
        var cornerSign = Layers().At(x: 1, y: 1, dx: size * .09f, dy: size * .1f);
        var label = WhiteText("", size * .2f, look.Outline);
        var labelPlate = Space(size * .94f, size * .28f).On(look.Outline, cornerRadius: size * .14f).At(x: .5f, y: 1, dy: size * -.01f);
        var button = Button(item, tapped, ButtonLook.SlotFor(look)).Pad(0, 0).Size(size, size)
            .Holding(labelPlate, label, cornerSign).Named(picture);
        return button.Object.Add(new Slot(button, item, cornerSign, label, labelPlate, look));
    }
}
