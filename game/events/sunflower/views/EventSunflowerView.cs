using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Events;

/// <summary>
/// The sunflower in its pot. Beside it stands a ruler, on which a ladybird climbs up by one mark for each win. The three gifts stand beside
/// the marks at which the player gets them.
/// </summary>
sealed class EventSunflowerView(int wins, float height) : View
{
    // Positions on the picture, in its own pixels.
    const float PictureWidth = 540, PictureHeight = 770, GiftsX = 548, NumbersX = 650;

    const int FlowerTrack = 0, LadybirdTrack = 1;
    const double ClimbSeconds = .9;

    readonly Dictionary<SunflowerGift, Sprite> boxes = [];
    Figure flower = null!;
    ProgressRewardBubble? bubble;

    /// <summary>Whether the number of wins stands beside each gift.</summary>
    public bool HasNumbers { get; init; } = true;

    /// <summary>The number of wins that is shown now.</summary>
    public int Wins => wins;

    float Scale => height / PictureHeight;
    float WidthWithGifts => HasNumbers ? NumbersX + 40 : GiftsX + 110;

    protected override Component Build()
    {
        flower = Figure("event-sunflower", height, $"{SunflowerGift.StageAt(wins)}");
        flower.Puppet.Play(LadybirdAnimationTo(wins), track: LadybirdTrack);
        return Layers(
        [
            OnPicture(flower, PictureWidth / 2, PictureHeight / 2),
            .. Each(HasNumbers ? SunflowerGift.All : [], gift => OnPicture(Heading(Digits(gift.Wins)).OneLine(), NumbersX, MarkY(gift))),
            .. Each(SunflowerGift.All, gift => OnPicture(BoxOrTick(gift), GiftsX, MarkY(gift))),
        ]).Size(WidthWithGifts * Scale, height);
    }

    /// <summary>The animation in which the ladybird reaches the mark for this number of wins.</summary>
    static string LadybirdAnimationTo(int winCount) => $"Limit_{winCount}";

    /// <summary>The height of the gift's mark on the ruler, counted from the upper edge of the picture.</summary>
    static float MarkY(SunflowerGift gift) => gift.Stage switch { 1 => 640, 2 => 460, _ => 130 };

    /// <summary>Places a part at a position on the picture.</summary>
    Component OnPicture(Component part, float x, float y) =>
        part.FromMiddle((x - WidthWithGifts / 2) * Scale, (y - PictureHeight / 2) * Scale);

    /// <summary>The box of a gift, or a tick if the player already has it. Behind each box is a tick, for when the box is hidden.</summary>
    Component BoxOrTick(SunflowerGift gift)
    {
        var tick = Tick(70 * Scale);
        if (wins >= gift.Wins) return tick;
        var box = Icon(gift.Picture, (110 + 14 * gift.Stage) * Scale);
        boxes[gift] = box;
        var boxBeforeTick = Layers(tick, box).Named(gift.Colour);
        return boxBeforeTick.Tap(() => ToggleBubble(boxBeforeTick, gift));
    }

    /// <summary>Shows what is in the gift, until the next tap on any gift.</summary>
    void ToggleBubble(Component box, SunflowerGift gift)
    {
        if (bubble != null)
        {
            bubble.CloseBubble();
            bubble = null;
            return;
        }

        // The third gift stands at the top, so there is no room for a bubble above it.
        bubble = ProgressRewardBubble.Show(
            box, gift.Rewards, closed: () => bubble = null, downward: gift.Stage == 3, seconds: double.PositiveInfinity);
    }

    /// <summary>Counts one more win: the ladybird climbs up by one mark. If it reaches a gift, the sunflower grows too.</summary>
    public IEnumerator<Wait> Grow()
    {
        int oldStage = SunflowerGift.StageAt(wins);
        wins++;
        int newStage = SunflowerGift.StageAt(wins);
        PlindoAudio.Play(AudioLibrary.STAR);
        flower.Puppet.Play(LadybirdAnimationTo(wins), track: LadybirdTrack);
        if (newStage == oldStage)
        {
            yield return Wait.Seconds(ClimbSeconds);
            yield break;
        }

        var growth = flower.Puppet.Play($"{oldStage}-{newStage}", loop: false, track: FlowerTrack);
        double secondsUntilGiftIsReached = newStage switch { 1 => .4, 2 => 1, _ => 1.5 };
        Object.Later(secondsUntilGiftIsReached, () => HighlightGift(newStage));
        yield return Wait.For(growth);
        flower.Puppet.Play($"{newStage}", track: FlowerTrack);
    }

    void HighlightGift(int stage)
    {
        var box = boxes[SunflowerGift.All[stage - 1]].Object;
        box.Punch(new(.3f, .3f, 0), .5);
        box.StartBurst("stars");
        if (stage == 3) flower.Object.StartBurst("confetti");
    }

    /// <summary>Hides the box of a gift, because a dialog now shows it at the same place.</summary>
    /// <returns>The hidden box.</returns>
    public Component HideBox(SunflowerGift gift)
    {
        boxes[gift].Alpha = 0;
        return boxes[gift];
    }
}
