using SkiaSharp;

namespace Wemble.Ui;

/// <summary>The picture and the text colours of a button.</summary>
/// <param name="Picture">The name of the picture. The picture of the pressed button has the same name with "-pressed" at its end.</param>
/// <param name="Outline">
/// The colour around the text, the same as the lower edge of the picture. Transparent: the text has no outline.
/// </param>
public sealed record ButtonLook(string Picture, SKColor TextColour, SKColor Outline)
{
    /// <summary>
    /// How many times as large as the button the picture is drawn. More than 1 leaves room for a glow around the button.
    /// </summary>
    public float PictureScale { get; init; } = 1;

    public static readonly ButtonLook
        Primary = WhiteText("button-primary", 0xFF1E6E20),
        Secondary = WhiteText("button-secondary", 0xFF104E98),
        Danger = WhiteText("button-danger", 0xFF860C2F),
        Gold = WhiteText("button-gold", 0xFFA65C06),
        Hard = WhiteText("button-hard", 0xFF860C2F),
        Super = WhiteText("button-super", 0xFF4A1C8C),
        // Grey as if the button was disabled, but it still reacts to taps.
        Resting = new("button-disabled", Theme.White, Theme.Greyed),
        Slot = new("button-slot", Theme.Ink, SKColors.Empty),
        SlotHard = Slot with { Picture = "button-slot-hard" },
        SlotSuper = Slot with { Picture = "button-slot-super" };

    static ButtonLook WhiteText(string picture, uint outline) => new(picture, Theme.White, new(outline));

    /// <summary>The look of a booster's slot on a plate with the given look.</summary>
    public static ButtonLook SlotFor(Look look)
    {
        if (look == Look.Hard) return SlotHard;
        if (look == Look.Super) return SlotSuper;
        return Slot;
    }

    /// <summary>The look of the button that starts a level.</summary>
    public static ButtonLook Play(Look look)
    {
        if (look == Look.Hard) return Hard;
        if (look == Look.Super) return Super;
        return Primary;
    }
}
