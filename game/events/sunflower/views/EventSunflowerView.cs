using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Events;

/// <summary>The flower in its pot, the ladybird that counts the wins on the rule, and the gifts beside the rule's marks.</summary>
sealed class EventSunflowerView(int wins, float height) : View
{
    const float DrawnWidth = 540, DrawnHeight = 770, GiftsAt = 548, NumbersAt = 650;
    const int Growth = 0, Ladybird = 1;
    const double ClimbSeconds = .9;

    readonly Dictionary<SunflowerGift, Sprite> boxes = [];
    Figure flower = null!;
    ProgressRewardBubble? tip;

    /// <summary>The wins that each gift takes stand beside it.</summary>
    public bool HasNumbers { get; init; } = true;

    /// <summary>As the ladybird has counted them.</summary>
    public int Wins => wins;

    float Scale => height / DrawnHeight;
    float Width => HasNumbers ? NumbersAt + 40 : GiftsAt + 110;

    protected override Component Build()
    {
        flower = Figure("event-sunflower", height, $"{SunflowerGift.GrowStepAt(wins)}");
        flower.Puppet.Play($"Limit_{wins}", track: Ladybird);
        return Layers(
        [
            OnDrawing(flower, DrawnWidth / 2, DrawnHeight / 2),
            .. Each(HasNumbers ? SunflowerGift.All : [], gift => OnDrawing(Heading(Digits(gift.Wins)).OneLine(), NumbersAt, MarkOf(gift))),
            .. Each(SunflowerGift.All, gift => OnDrawing(Mark(gift), GiftsAt, MarkOf(gift))),
        ]).Size(Width * Scale, height);
    }

    static float MarkOf(SunflowerGift gift) => gift.Step switch { 1 => 640, 2 => 460, _ => 130 };

    Component OnDrawing(Component part, float x, float y) => part.FromMiddle((x - Width / 2) * Scale, (y - DrawnHeight / 2) * Scale);

    Component Mark(SunflowerGift gift)
    {
        var done = Tick(70 * Scale);
        if (wins >= gift.Wins) return done;
        var mark = Layers(done, boxes[gift] = Icon(gift.Picture, (110 + 14 * gift.Step) * Scale)).Named(gift.Colour);
        return mark.Tap(() => ShowGiftTip(mark, gift));
    }

    /// <summary>A second tap takes it away.</summary>
    void ShowGiftTip(Component mark, SunflowerGift gift)
    {
        tip?.CloseBubble();
        tip = tip == null ? ProgressRewardBubble.Show(mark, gift.Rewards, () => tip = null, downward: gift.Step == 3) : null;
    }

    /// <summary>By one win. At a gift the flower shoots up.</summary>
    public IEnumerator<Wait> Grow()
    {
        int before = SunflowerGift.GrowStepAt(wins), step = SunflowerGift.GrowStepAt(++wins);
        PlindoAudio.Play(AudioLibrary.STAR);
        flower.Puppet.Play($"Limit_{wins}", track: Ladybird);
        if (step == before)
        {
            yield return Wait.Seconds(ClimbSeconds);
            yield break;
        }
        var growth = flower.Puppet.Play($"{before}-{step}", loop: false, track: Growth);
        Object.Later(step switch { 1 => .4, 2 => 1, _ => 1.5 }, () => Sparkle(step));
        yield return Wait.For(growth);
        flower.Puppet.Play($"{step}", track: Growth);
    }

    void Sparkle(int step)
    {
        var box = boxes[SunflowerGift.All[step - 1]].Object;
        box.Punch(new(.3f, .3f, 0), .5);
        box.Throw("stars");
        if (step == 3) flower.Object.Throw("confetti");
    }

    /// <summary>The box leaves the rule, for the dialog that opens it.</summary>
    public Component TakeBox(SunflowerGift gift)
    {
        boxes[gift].Alpha = 0;
        return boxes[gift];
    }
}
