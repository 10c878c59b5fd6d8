using SkiaSharp;

namespace Wemble.Ui;

/// <param name="Picture">Its name; pressed it ends in <c>-pressed</c>.</param>
/// <param name="Words">The colour of its words.</param>
/// <param name="Outline">Of its lower edge, and around white words; clear: plain words.</param>
public sealed record ButtonLook(string Picture, SKColor Words, SKColor Outline)
{
    /// <summary>How much larger than the button its picture is: some glow.</summary>
    public float Reach { get; init; } = 1;

    public static readonly ButtonLook
        Primary = White("button-primary", 0xFF1E6E20),
        Secondary = White("button-secondary", 0xFF104E98),
        Danger = White("button-danger", 0xFF860C2F),
        Gold = White("button-gold", 0xFFA65C06),
        Hard = White("button-hard", 0xFF860C2F),
        Super = White("button-super", 0xFF4A1C8C),
        Resting = new("button-disabled", Theme.White, Theme.Greyed),
        Slot = new("button-slot", Theme.Ink, SKColors.Empty),
        SlotHard = Slot with { Picture = "button-slot-hard" },
        SlotSuper = Slot with { Picture = "button-slot-super" };

    static ButtonLook White(string picture, uint lip) => new(picture, Theme.White, new(lip));

    public static ButtonLook SlotOf(Look look) => look == Look.Hard ? SlotHard : look == Look.Super ? SlotSuper : Slot;

    /// <summary>The button that starts a level.</summary>
    public static ButtonLook Play(Look look) => look == Look.Hard ? Hard : look == Look.Super ? Super : Primary;
}
