using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Gifts;

/// <summary>The claims of this round, with the boxes along them. It shows how things stood when it was made, until it is moved on.</summary>
sealed class DailyBar : View
{
    const int BigFrom = 4;
    const float BoxHeight = 150, BarWidth = 1400, BarHeight = 54, SignSize = 68;
    const double MoveSeconds = .7;

    readonly Dictionary<int, BarGift> boxes = [];
    readonly List<string> smallSkins = ["Small_Yellow", "Small_Orange", "Small_Red"];
    readonly List<string> bigSkins = ["Big_Green", "Big_Orange", "Big_Red", "Big_Pink", "Big_Purple", "Big_Purple_2"];
    readonly int claims = DailyRewardData.Time % DailyRewardData.Round;
    GiftBar bar = null!;

    public float Share { get; private set; }

    protected override Component Build()
    {
        Share = ShareAt(claims);
        foreach (var box in DailyRewardConfig.Current.ProgressRewards) boxes[box.Day] = OnTheBar(box);
        bar = GiftBar.Make(BarWidth, () => Share, boxes.Values, height: BarHeight, glides: false).Holding(Each(boxes.Keys, DaySign));
        return Layers(bar.At(.5f, .5f, 0, -12)).Size(1600, 156).On("panel");
    }

    BarGift OnTheBar(DailyRewardProgressItem box)
    {
        bool isGiven = DailyRewardData.IsProgressDailyRewardGiven(box.Day);
        string skin = Draw(box.Items.Length < BigFrom ? smallSkins : bigSkins);
        return new(ShareAt(box.Day), box.Items, () => isGiven) { Face = () => Box(skin) };
    }

    static Component DaySign(int day) =>
        Layers(Icon("badge-gold", SignSize), Text(Digits(day)).Sized(34).OneLine().Pad(0, 0, 0, 4)).Size(SignSize, SignSize)
            .At(0, 1, GiftBar.OffsetOnBar(ShareAt(day), BarWidth, BarHeight) - SignSize / 2, SignSize - 8);

    static float ShareAt(int claims) => (float)claims / DailyRewardData.Round;

    /// <summary>Neighbours differ as long as there are skins left.</summary>
    string Draw(List<string> skins)
    {
        string skin = skins[Run.VisualRandom.Next(skins.Count)];
        if (skins.Count > 1) skins.Remove(skin);
        return skin;
    }

    static Figure Box(string skin)
    {
        var box = Figure("daily-gift", BoxHeight, "idle").At(.5f, 1, 0, 8);
        box.Puppet.Skin = skin;
        return box;
    }

    public void MoveOn(DailyRewardProgressItem? reached) =>
        Object.Value(Share, ShareAt(claims + 1), MoveSeconds, share => Share = (float)share).With(Ease.InOutQuad).OnEnd(() =>
        {
            if (reached != null) bar.Hop(boxes[reached.Day]);
        });

    public Component FaceOf(DailyRewardProgressItem box) => bar.FaceOf(boxes[box.Day]);
}
