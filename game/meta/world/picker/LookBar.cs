using System.Numerics;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Meta;

/// <summary>One look that the player can choose.</summary>
/// <param name="Sign">Makes a sign for the lower edge of the slot, such as a price.</param>
/// <param name="CostsCoins">If true, the Enter key doesn't confirm this look, so that no coins are spent by accident.</param>
/// <param name="IsLocked">If true, the player can look at it, but can't confirm it.</param>
public sealed record LookChoice(
    string Picture, string Name, Func<Component?>? Sign = null, bool CostsCoins = false, bool IsLocked = false);

/// <summary>
/// A bar at the bottom of the screen in which the player chooses one of several looks, with a button to confirm and one to cancel. The
/// arrow keys and Enter work, too.
/// </summary>
public sealed class LookBar : View
{
    const float SlotSize = 190, PictureSize = 172, FlashSize = 236, RoundButtonSize = 112;

    readonly List<Button> slots = [];
    Label name = null!;
    Component plaque = null!, confirm = null!;

    public required IReadOnlyList<LookChoice> Looks { get; init; }

    /// <summary>Called with the index of a look when the player picks it. It isn't confirmed yet.</summary>
    public required Action<int> Picked { get; init; }
    public required Action Confirmed { get; init; }

    /// <summary>If null, there is no button to cancel: the player has to choose a look.</summary>
    public Action? Cancelled { get; init; }

    /// <summary>Whether the slots blink, because the player sees the bar for the first time.</summary>
    public bool Flashes { get; init; }

    /// <summary>Whether the player must pick another look before they can confirm. Until then, the button to confirm is hidden.</summary>
    public bool MustPickAnother { get; set; }

    /// <summary>Whether the bar reacts to keys now.</summary>
    public Func<bool> ReactsToKeys { get; init; } = () => true;

    /// <summary>The index of the picked look, or -1 if none is picked.</summary>
    public int PickedIndex { get; set; }

    protected override Component Build()
    {
        slots.Clear();
        name = WhiteText("", 46, Look.Normal.Outline);
        plaque = Layers(name).Pad(44, 0, 44, 6).High(84).AtLeast(320).On("panel-header");
        confirm = RoundButton("icon-check", Confirmed).Named("confirm");
        var row = Row(30,
            Cancelled == null ? Space(RoundButtonSize) : RoundButton("icon-cross", Cancelled).Named("cancel"),
            Row(26, Each(Looks.Index(), look => MakeSlot(look.Index, look.Item))),
            Layers(confirm).Size(RoundButtonSize, RoundButtonSize));
        // The panel takes clicks that miss the buttons. Otherwise they would select an element of the map behind it.
        var panel = Layers(row.Pad(44, 50, 44, 34).On("panel").Tap(() => { }), plaque.At(.5f, 0, 0, -50));
        ShowPickedLook();
        return Layers(panel.At(.5f, 1, 0, -18)).Fill();
    }

    static Button RoundButton(string picture, Action tapped) =>
        Button(Space(), tapped, new(picture, Theme.White, default)).Pad(0, 0).Size(RoundButtonSize, RoundButtonSize);

    Component MakeSlot(int index, LookChoice look)
    {
        var slot = Button(Icon(look.Picture, PictureSize).Pad(0, 0), () => Pick(index), ButtonLook.Slot).Pad(0, 0).Size(SlotSize, SlotSize);
        slots.Add(slot);
        return slot.Holding(Flashes ? Flash() : null, look.Sign?.Invoke()?.At(.5f, 1, 0, 16)).Named($"look {index + 1}");
    }

    static Sprite Flash()
    {
        var flash = Icon("look-flash", FlashSize).At(.5f, .5f);
        flash.Alpha = 0;
        flash.Object.Animate(0, 1, .45, alpha => flash.Alpha = (float)alpha).With(Ease.InOutSine).Loop(8, yoyo: true);
        return flash;
    }

    void Pick(int index)
    {
        if (index == PickedIndex) return;
        PickedIndex = index;
        MustPickAnother = Looks[index].IsLocked;
        ShowPickedLook();
        plaque.Object.StopMotion(complete: true);
        plaque.Object.Punch(new Vector3(.08f, .08f, 0), .3, swings: 2);
        Picked(index);
    }

    /// <summary>Highlights the slot of the picked look and shows its name.</summary>
    void ShowPickedLook()
    {
        for (int i = 0; i < slots.Count; i++)
            slots[i].Look = i == PickedIndex ? new("slot-selected", Theme.Ink, default) { PictureScale = 1.29f } : ButtonLook.Slot;
        name.Text = Looks.ElementAtOrDefault(PickedIndex)?.Name ?? "";
        plaque.Object.Active = name.Text != "";
        confirm.Object.Active = !MustPickAnother;
    }

    protected override void Frame()
    {
        if (slots.Count == 0 || !ReactsToKeys()) return;
        var keys = Run.Get<Keys>();
        int direction = (keys.WentDown(EditKey.Right) ? 1 : 0) - (keys.WentDown(EditKey.Left) ? 1 : 0);
        if (TranslationUtil.IsRTL()) direction = -direction;  // in Persian the first look is on the right
        if (direction != 0) Pick(Math.Clamp(PickedIndex + direction, 0, Looks.Count - 1));

        if (!keys.WentDown(EditKey.Enter)) return;
        keys.Consume(EditKey.Enter);  // nothing else reacts to the key in this frame

        // Only a click confirms a look that costs coins, so that nobody pays by accident.
        bool costsCoins = Looks.ElementAtOrDefault(PickedIndex) is { CostsCoins: true };
        if (!MustPickAnother && !costsCoins) Confirmed();
    }
}
