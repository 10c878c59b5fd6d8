using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Passes;

/// <summary>
/// The card at the end of an offer. It shows the prize for the garden, the remaining time, and a slot for each card that the player must
/// take before. The slots of the taken cards have a tick.
/// </summary>
/// <param name="getTakenCount">How many cards are taken. New ticks appear by themselves.</param>
/// <param name="preview">Shows the prize in the garden.</param>
sealed class OfferPrizeCard(
    string cardPicture, Func<Component> makePrize, int slotCount, Func<int> getTakenCount, Func<string> getTimeLeft, Action preview) : View
{
    public const float Width = 460;
    public const double TickSeconds = 1;

    LayersBox[] slots = [];
    Component prize = null!, timer = null!;
    int tickCount;

    /// <summary>Whether the slots without a tick show a lock.</summary>
    public bool HasLocks { get; init; }

    /// <summary>Whether an arrow points at the button that opens the preview.</summary>
    public bool PointsAtPreview { get; init; }

    /// <summary>Called when the player taps the prize. Null: the prize plays a short animation.</summary>
    public Action? PrizeTapped { get; init; }

    protected override Component Build()
    {
        tickCount = getTakenCount();
        float size = Math.Min(84, 350f / Math.Max(1, slotCount));
        slots = [.. Enumerable.Range(0, slotCount).Select(i => Layers(Icon("offer-socket", size), SlotSign(i)))];
        return Layers(
            Icon(cardPicture),
            Layers(prize = makePrize()).Tap(PrizeTapped ?? AnimatePrize).Named("prize").At(.5f, 1, 0, -176),
            Row(6, slots).At(.5f, 1, 0, -56),
            Layers(Icon("info", 68)).Tap(preview).Named("preview").At(1, 0, -10, 100),
            PointsAtPreview ? Arrow().At(1, 0, -10, 10) : null,
            timer = ClockStrip(Countdown(getTimeLeft)).At(.5f, 1, 0, 42));
    }

    Component? SlotSign(int slot)
    {
        if (slot < tickCount) return Tick();
        return HasLocks ? Icon("lock", 44) : null;
    }

    static Component Tick() => Icon("icon-check", 66).Named("tick");

    static Component Arrow()
    {
        var arrow = Icon("hint-arrow", 84);
        arrow.Slide(new(0, -50), 1).With(Ease.InOutSine).Loop(-1, yoyo: true);
        return Layers(arrow).Named("arrow");
    }

    public void ShrinkTimer() => timer.Object.ScaleTo(0, .3).With(Ease.InBack);

    /// <summary>Adds a tick for each card that the player has taken since the last frame.</summary>
    protected override void Frame()
    {
        for (; tickCount < slots.Length && tickCount < getTakenCount(); tickCount++)
        {
            var slot = slots[tickCount];
            var tick = slot.AddPart(Tick).Object;

            // The tick fades in and shrinks to its size.
            var fade = tick.Add(new Block { Alpha = 0 });
            tick.Animate(0, 1, TickSeconds, alpha => fade.Alpha = (float)alpha);
            tick.Scale = new(2.4f, 2.4f, 1);
            tick.ScaleTo(1, TickSeconds / 2).With(Ease.OutBack);

            slot.Object.StartBurst("glitter");
            PlindoAudio.Play(AudioLibrary.REACHING_TARGET);
            AnimatePrize();
        }
    }

    /// <summary>An animated figure plays its own animation. A picture is only scaled up for a moment.</summary>
    void AnimatePrize()
    {
        if (prize is Figure figure)
        {
            figure.Puppet.Play("tap");
            figure.Puppet.Queue("idle");
        }
        else prize.Object.Punch(new(.1f, .1f, 0), .6, swings: 3);
    }
}
