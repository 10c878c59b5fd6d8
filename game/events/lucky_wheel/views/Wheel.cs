using System.Globalization;
using System.Numerics;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Events;

/// <summary>The picture of the lucky wheel: eight slots with a prize each, which turn anticlockwise below a fixed pointer.</summary>
sealed class Wheel(LuckyWheelSpriteContainer pictures) : View
{
    const float DegreesPerSecond = 400, SlotDegrees = 45, Height = 1040, FaceSize = 660;

    /// <summary>The position of the wheel's centre, relative to the middle of the whole picture. Negative is up.</summary>
    const float CentreY = -30;

    // How far the parts of a slot are from the centre.
    const float PictureDistance = 222, AmountDistance = 150, MinutesDistance = 176;

    /// <summary>The height of the prize under the pointer, above the middle of the whole picture.</summary>
    const float WonPrizeHeight = PictureDistance - CentreY;

    /// <summary>The pointer is a part of the lights' figure. It moves on a track of its own, so that the lights go on blinking.</summary>
    const int PointerTrack = 1;
    const double SecondsBetweenSlots = .1, SlotSeconds = .5;

    IReadOnlyList<RewardItemAndChance> prizes = [];

    /// <summary>The part that turns, with the prizes.</summary>
    Component face = null!;
    Figure lightsAndPointer = null!;

    /// <summary>Whether the player must still wait for the next spin. The lights are off then.</summary>
    bool isResting;

    /// <summary>Whether the wheel is spinning and the player hasn't stopped it yet.</summary>
    bool isSpinning;

    /// <summary>How far the wheel has turned, in degrees. It grows by 360 with each full turn.</summary>
    public double Angle { get; private set; }

    /// <summary>The slot under the pointer.</summary>
    public int SlotOnTop => (int)Math.Round(Angle / SlotDegrees) % LuckyWheelTotalConfig.Slots;

    protected override Component Build()
    {
        var wheel = Layers(
            Icon(pictures.BaseCircle, Height),
            face = Layers([Icon(pictures.MainCircle, FaceSize), .. SlotsPoppingUp()])
                .FromMiddle(0, CentreY),
            Icon("wheel-glass", FaceSize).FromMiddle(0, CentreY),
            lightsAndPointer = Figure("wheel-lights", Height, isResting ? "asleep" : "idle"));
        SetAngle(Angle);
        return wheel;
    }

    /// <summary>Shows the prizes of the next spin. They pop up one after the other.</summary>
    public void ShowPrizes(IReadOnlyList<RewardItemAndChance> newPrizes, bool mustWait)
    {
        prizes = newPrizes;
        isResting = mustWait;
        Angle = 0;  // the pointer must not stay where the last spin stopped: the new prize there isn't the one that the player has won
        Rebuild();
    }

    IEnumerable<Component> SlotsPoppingUp() =>
        prizes.Select(Slot).InTurn(slot => slot.GrowIn(SlotSeconds).With(Ease.OutBack), first: 0, apart: SecondsBetweenSlots);

    Component Slot(RewardItemAndChance prize, int index)
    {
        var picture = prize.IsJackpot
            ? Icon("wheel-jackpot", 150).FromMiddle(0, 20 - PictureDistance)
            : InventoryReward.Picture(prize.Reward, 100).FromMiddle(0, -PictureDistance);

        // Near the centre, a slot is too narrow for a number of minutes. So it stands further outside, on the lower part of the picture.
        float amountDistance = prize.Reward.IsInfiniteForMinutes ? MinutesDistance : AmountDistance;
        var amount = prize.IsJackpot ? null : Amount(prize).FromMiddle(0, -amountDistance);

        var slot = Layers(picture, amount).FromMiddle(0, 0);
        slot.Object.Angle = -SlotDegrees * index;
        return slot;
    }

    static Component Amount(RewardItemAndChance prize)
    {
        if (!prize.Reward.IsInfiniteForMinutes) return Text(InventoryReward.Amount(prize.Reward)).Sized(35).OneLine().Wide(104);
        string minutes = string.Format(CultureInfo.InvariantCulture, LocalizationTerms.Meta.Popup.LuckyWheel.Minutes, Digits(prize.Value));
        return Layers(WhiteText(minutes, 24, Look.Hard.Outline)).Pad(6, 0, 6, 4).Size(100, 36).On(Look.Hard.Outline, 12);
    }

    public void Spin()
    {
        isSpinning = true;
        lightsAndPointer.Puppet.Play("spin");
    }

    /// <summary>Slows the wheel down until it stops with this slot under the pointer.</summary>
    public IEnumerator<Wait> StopAt(int slot)
    {
        isSpinning = false;
        var (degrees, seconds) = PlanStop(slot, Angle);
        yield return Wait.For(Object.Animate(Angle, Angle + degrees, seconds, SetAngle).With(Ease.OutQuad));
        PlindoAudio.Play(AudioLibrary.STAR);
        lightsAndPointer.Puppet.Play("win");
        Object.StartBurst("stars", new Vector3(0, WonPrizeHeight, 0));
    }

    /// <summary>
    /// Calculates how far and how long the wheel still turns until it stops at a slot: at least one more full turn. The wheel slows down
    /// evenly, so its average speed is half the speed with which it spins.
    /// </summary>
    public static (double Degrees, double Seconds) PlanStop(int slot, double fromAngle)
    {
        double degrees = 720 - fromAngle % 360 + SlotDegrees * slot;
        return (degrees, degrees / (DegreesPerSecond / 2));
    }

    protected override void Frame()
    {
        if (isSpinning) SetAngle(Angle + DegreesPerSecond * Clock.Delta);
    }

    /// <summary>Turns the wheel. The pointer ticks whenever another slot comes under it.</summary>
    void SetAngle(double newAngle)
    {
        int oldSlot = SlotOnTop;
        Angle = newAngle;
        face.Object.Angle = (float)(newAngle % 360);
        if (SlotOnTop == oldSlot) return;
        PlindoAudio.Play(AudioLibrary.LuckyWheelTick);
        lightsAndPointer.Puppet.Play("tick", loop: false, track: PointerTrack);
    }
}
