using System.Numerics;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Meta;

/// <param name="Sign">Makes what hangs at the slot's foot, such as a price.</param>
/// <param name="CostsCoins">Enter doesn't confirm it.</param>
public sealed record LookOffer(string Picture, string Name, Func<Component?>? Sign = null, bool CostsCoins = false);

/// <summary>Looks side by side at the foot of the screen, between yes and no. Arrows choose and Enter confirms.</summary>
public sealed class LookBar : View
{
    const float SlotSize = 190, PictureSize = 172, FlashSize = 236, RoundButton = 112;

    readonly List<Button> slots = [];
    Label name = null!;
    Component plaque = null!, confirm = null!;

    public required IReadOnlyList<LookOffer> Looks { get; init; }
    public required Action<int> Picked { get; init; }
    public required Action Confirmed { get; init; }

    /// <summary>Null: one of them has to be taken.</summary>
    public Action? Cancelled { get; init; }

    /// <summary>The slots blink: the player has never seen them.</summary>
    public bool Flashes { get; init; }

    /// <summary>There is nothing to confirm until another look was picked.</summary>
    public bool WaitsForAPick { get; set; }

    /// <summary>Whether the keys are meant for it.</summary>
    public Func<bool> HearsKeys { get; init; } = () => true;

    /// <summary>Its place among the looks; -1: none.</summary>
    public int Chosen { get; set; }

    protected override Component Build()
    {
        slots.Clear();
        name = WhiteText("", 46, Look.Normal.Outline);
        plaque = Layers(name).Pad(44, 0, 44, 6).High(84).AtLeast(320).On("panel-header");
        confirm = Round("icon-check", Confirmed).Named("confirm");
        var row = Row(30,
            Cancelled == null ? Space(RoundButton) : Round("icon-cross", Cancelled).Named("cancel"),
            Row(26, Each(Looks.Index(), look => SlotOf(look.Index, look.Item))),
            Layers(confirm).Size(RoundButton, RoundButton));
        // The panel takes what misses a button: a thing behind it would be chosen instead.
        var panel = Layers(row.Pad(44, 50, 44, 34).On("panel").Tap(() => { }), plaque.At(.5f, 0, 0, -50));
        Dress();
        return Layers(panel.At(.5f, 1, 0, -18)).Fill();
    }

    static Button Round(string picture, Action tapped) =>
        Button(Space(), tapped, new(picture, Theme.White, default)).Pad(0, 0).Size(RoundButton, RoundButton);

    Component SlotOf(int index, LookOffer look)
    {
        var slot = Button(Icon(look.Picture, PictureSize).Pad(0, 0), () => Pick(index), ButtonLook.Slot).Pad(0, 0).Size(SlotSize, SlotSize);
        slots.Add(slot);
        return slot.Holding(Flashes ? Flash() : null, look.Sign?.Invoke()?.At(.5f, 1, 0, 16)).Named($"look {index + 1}");
    }

    static Sprite Flash()
    {
        var flash = Icon("look-flash", FlashSize).At(.5f, .5f);
        flash.Alpha = 0;
        flash.Object.Value(0, 1, .45, alpha => flash.Alpha = (float)alpha).With(Ease.InOutSine).Loop(8, yoyo: true);
        return flash;
    }

    void Pick(int index)
    {
        if (index == Chosen) return;
        (Chosen, WaitsForAPick) = (index, false);
        Dress();
        plaque.Object.StopMotion(complete: true);
        plaque.Object.Punch(new Vector3(.08f, .08f, 0), .3, swings: 2);
        Picked(index);
    }

    void Dress()
    {
        for (int i = 0; i < slots.Count; i++)
            slots[i].Look = i == Chosen ? new("slot-selected", Theme.Ink, default) { Reach = 1.29f } : ButtonLook.Slot;
        name.Text = Looks.ElementAtOrDefault(Chosen)?.Name ?? "";
        plaque.Object.Active = name.Text != "";
        confirm.Object.Active = !WaitsForAPick;
    }

    protected override void Frame()
    {
        if (slots.Count == 0 || !HearsKeys()) return;
        var keys = Run.Get<Keys>();
        int way = (keys.WentDown(EditKey.Right) ? 1 : 0) - (keys.WentDown(EditKey.Left) ? 1 : 0);
        if (way != 0) Pick(Math.Clamp(Chosen + (TranslationUtil.IsRTL() ? -way : way), 0, Looks.Count - 1));
        if (!keys.WentDown(EditKey.Enter)) return;
        keys.Take(EditKey.Enter);
        if (!WaitsForAPick && Looks.ElementAtOrDefault(Chosen) is not { CostsCoins: true }) Confirmed();
    }
}
