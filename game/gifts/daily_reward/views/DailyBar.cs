using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Gifts;

/// <summary>
/// The progress bar of the daily rewards, with its boxes. It shows the progress from before today's reward, until <see
/// cref="AnimateToNextDay"/> is called.
/// </summary>
sealed class DailyBar : View
{
    /// <summary>Boxes with at least this many rewards are shown as big ones.</summary>
    const int BigBoxRewardCount = 4;
    const float BoxHeight = 150, BarWidth = 1400, BarHeight = 54, SignSize = 68;
    const double MoveSeconds = .7, BoxSeconds = .5, SecondsBetweenBoxes = .3;

    /// <summary>The boxes, by their day.</summary>
    readonly Dictionary<int, BarGift> boxes = [];

    /// <summary>The badges below the boxes, by the same days.</summary>
    readonly Dictionary<int, Component> daySigns = [];
    readonly List<string> smallSkins = ["Small_Yellow", "Small_Orange", "Small_Red"];
    readonly List<string> bigSkins = ["Big_Green", "Big_Orange", "Big_Red", "Big_Pink", "Big_Purple", "Big_Purple_2"];

    /// <summary>How many days of the round the player has completed, without today.</summary>
    readonly int completedDays = DailyRewardData.Time % DailyRewardData.DaysPerRound;
    GiftBar bar = null!;

    /// <summary>The filled part of the bar, from 0 to 1.</summary>
    public float Share { get; private set; }

    protected override Component Build()
    {
        Share = ShareAt(completedDays);
        foreach (var box in DailyRewardConfig.Current.ProgressRewards)
        {
            boxes[box.Day] = MakeBox(box);
            daySigns[box.Day] = DaySign(box.Day);
        }
        bar = GiftBar.Make(BarWidth, () => Share, boxes.Values, height: BarHeight, glides: false).Holding([.. daySigns.Values]);
        foreach (int day in boxes.Keys) PartsOf(day).ForEach(part => part.Object.Scale = default);  // hidden until ShowBoxes is called
        return Layers(bar.At(.5f, .5f, 0, -12)).Size(1600, 156).On("panel");
    }

    BarGift MakeBox(DailyRewardProgressItem box)
    {
        // Read only once, because it already changes when the player chooses a card, before the bar has moved.
        bool isGiven = DailyRewardData.IsProgressDailyRewardGiven(box.Day);
        string skin = DrawSkin(box.Items.Length < BigBoxRewardCount ? smallSkins : bigSkins);
        return new(ShareAt(box.Day), box.Items, () => isGiven) { Face = () => BoxFigure(skin), IsReplacedByTick = true };
    }

    /// <summary>The badge below a box. It shows the day on which the player reaches the box.</summary>
    static Component DaySign(int day) =>
        Layers(Icon("badge-gold", SignSize), Text(Digits(day)).Sized(34).OneLine().Pad(0, 0, 0, 4)).Size(SignSize, SignSize)
            .At(0, 1, GiftBar.OffsetOnBar(ShareAt(day), BarWidth, BarHeight) - SignSize / 2, SignSize - 8);

    static float ShareAt(int day) => (float)day / DailyRewardData.DaysPerRound;

    /// <summary>
    /// Draws a random skin and removes it from the list, so that the boxes look different. The last skin stays in the list.
    /// </summary>
    string DrawSkin(List<string> skins)
    {
        string skin = skins[Run.VisualRandom.Next(skins.Count)];
        if (skins.Count > 1) skins.Remove(skin);
        return skin;
    }

    static Figure BoxFigure(string skin)
    {
        var box = Figure("daily-gift", BoxHeight, "idle").At(.5f, 1, 0, 8);
        box.Puppet.Skin = skin;
        return box;
    }

    /// <summary>A box with its badge.</summary>
    List<Component> PartsOf(int day) => [bar.PlaceOf(boxes[day]), daySigns[day]];

    /// <summary>Lets the boxes appear one after another.</summary>
    public IEnumerator<Wait> ShowBoxes()
    {
        foreach (int day in boxes.Keys)
        {
            PartsOf(day).ForEach(part => part.GrowIn(BoxSeconds).With(Ease.OutBack));
            yield return Wait.Seconds(SecondsBetweenBoxes);
        }
    }

    /// <param name="reachedBox">The box that the player reaches today, or null. It swings meanwhile.</param>
    public void AnimateToNextDay(DailyRewardProgressItem? reachedBox)
    {
        Object.Animate(Share, ShareAt(completedDays + 1), MoveSeconds, share => Share = (float)share).With(Ease.InOutQuad);
        if (reachedBox != null) bar.PlaceOf(boxes[reachedBox.Day]).Object.Punch(new(.25f, .25f, 0), seconds: 2, swings: 2);
    }

    /// <summary>Moves the bar below the screen. An open bubble would stay in sight there, and cover the counters of the stock.</summary>
    public void Leave(double seconds)
    {
        bar.CloseBubble();
        this.Slide(new(0, 400), seconds).With(Ease.InBack);
    }

    /// <summary>The part that shows this box.</summary>
    public Component FaceOf(DailyRewardProgressItem box) => bar.FaceOf(boxes[box.Day]);
}
