using System.Globalization;
using System.Numerics;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Events;

/// <summary>The wheel with its prizes and lights. It turns against the clock, in both languages.</summary>
sealed class Wheel(LuckyWheelSpriteContainer pictures) : View
{
    const float DegreesASecond = 400, SlotDegrees = 45, Height = 1040, AxleUp = -30, FaceSize = 660, PictureAt = 222, WordsAt = 150, MinutesAt = 190;
    const float PaleFade = .45f;
    const int Pointer = 1;
    const double BetweenSlots = .1, SlotSeconds = .5;

    IReadOnlyList<RewardItemAndChance> prizes = [];
    Component face = null!;
    Figure lights = null!;
    int? won;
    bool runsFree;

    /// <summary>In degrees, with all turns.</summary>
    public double Angle { get; private set; }

    /// <summary>The slot that lies under the pointer.</summary>
    public int SlotOnTop => (int)Math.Round(Angle / SlotDegrees) % LuckyWheelTotalConfig.Slots;

    /// <summary>One to two whole turns, and on to the slot. Easing out over this time begins at the speed of the free run.</summary>
    public static (double Degrees, double Seconds) WayTo(int slot, double from)
    {
        double degrees = 720 - from % 360 + SlotDegrees * slot;
        return (degrees, degrees / (DegreesASecond / 2));
    }

    protected override Component Build()
    {
        var wheel = Layers(
            Icon(pictures.BaseCircle, Height),
            face = Layers([Icon(pictures.MainCircle, FaceSize), .. won == null ? Arriving() : prizes.Select(Slot)]).FromMiddle(0, AxleUp),
            Icon("wheel-glass", FaceSize).FromMiddle(0, AxleUp),
            lights = Figure("wheel-lights", Height, won == null ? "idle" : "asleep"));
        Turn(Angle);
        return wheel;
    }

    /// <summary>The prizes of a spin that is due pop in, one after the other.</summary>
    public void Offer(IReadOnlyList<RewardItemAndChance> next)
    {
        (prizes, won) = (next, null);
        Rebuild();
    }

    /// <summary>Until then it stands as the last spin left it. With new prizes the pointer would show what nobody won.</summary>
    public void Remember(IReadOnlyList<RewardItemAndChance> last, int slot)
    {
        (prizes, won, Angle) = (last, slot, SlotDegrees * slot);
        Rebuild();
    }

    IEnumerable<Component> Arriving() => prizes.Select(Slot).InTurn(slot => slot.GrowIn(SlotSeconds).With(Ease.OutBack), first: 0, apart: BetweenSlots);

    /// <summary>Pale beside the one that was won.</summary>
    Component Slot(RewardItemAndChance prize, int index)
    {
        bool isPot = prize.Type == RewardType.ItemDecoration;
        var slot = Layers(
            (isPot ? Icon("wheel-jackpot", 150) : InventoryReward.Picture(prize.Reward, 100)).FromMiddle(0, isPot ? 20 - PictureAt : -PictureAt),
            // Minutes are wider than an amount, and the field grows outward: they lie over the picture's foot.
            isPot ? null : Words(prize).FromMiddle(0, prize.Reward.IsInfiniteForMinutes ? -MinutesAt : -WordsAt)).FromMiddle(0, 0);
        slot.Object.Angle = -SlotDegrees * index;
        slot.Object.Add(new Block { Alpha = won == null || won == index ? 1 : PaleFade });
        return slot;
    }

    static Component Words(RewardItemAndChance prize) => prize.Reward.IsInfiniteForMinutes
        ? Layers(WhiteText(string.Format(CultureInfo.InvariantCulture, LocalizationTerms.Meta.Popup.LuckyWheel.Minutes, Digits(prize.Value)), 24, Look.Hard.Outline))
            .Pad(6, 0, 6, 4).Size(100, 36).On(Look.Hard.Outline, 12)
        : Text(InventoryReward.Amount(prize.Reward)).Sized(35).OneLine().Wide(104);

    public void Spin()
    {
        runsFree = true;
        lights.Puppet.Play("spin");
    }

    public IEnumerator<Wait> StopAt(int slot)
    {
        runsFree = false;
        var (degrees, seconds) = WayTo(slot, Angle);
        yield return Wait.For(Object.Value(Angle, Angle + degrees, seconds, Turn).With(Ease.OutQuad));
        PlindoAudio.Play(AudioLibrary.STAR);
        lights.Puppet.Play("win");
        Object.Throw("stars", new Vector3(0, PictureAt - AxleUp, 0));
    }

    protected override void Frame()
    {
        if (runsFree) Turn(Angle + DegreesASecond * Clock.Delta);
    }

    /// <summary>The pins stand between the slots.</summary>
    void Turn(double to)
    {
        int before = SlotOnTop;
        Angle = to;
        face.Object.Angle = (float)(to % 360);
        if (SlotOnTop == before) return;
        PlindoAudio.Play(AudioLibrary.LuckyWheelTick);
        lights.Puppet.Play("tick", loop: false, track: Pointer);
    }
}
