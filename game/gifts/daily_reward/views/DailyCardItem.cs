using System.Numerics;
using SkiaSharp;
using Wemble.Inventory;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Gifts;

/// <summary>One card of the daily gift: it lies face down, lifts under the pointer, and turns over.</summary>
sealed class DailyCardItem(Action chosen) : View
{
    public const float PrizeSize = 140;

    const float Lift = 12, Swell = 1.2f, ChosenScale = 1.125f;
    const double HalfTurnSeconds = .3, DimSeconds = .4;

    static readonly SKColor dimmed = new(0xFFCFA6AA);

    RewardItem? reward;
    bool isChosen;
    TapArea? area;

    public bool CanBeChosen { get; set; }

    /// <summary>The picture on its face.</summary>
    public Component? Prize { get; private set; }

    protected override Component Build()
    {
        if (reward == null)
        {
            var back = Icon("daily-card-back").Named(Object.Name);
            area = back.AddTapArea();
            area.Tapped += chosen;
            return back;
        }
        string amount = reward.Type == RewardType.Coin ? Digits(reward.Value) : InventoryReward.Amount(reward);
        var words = isChosen ? WhiteText(amount, 54, ButtonLook.Secondary.Outline) : Text(amount).Sized(46).OneLine();
        return Layers(
            isChosen ? Rays(640, alpha: .8f).At(.5f, .5f) : null,
            Icon(isChosen ? "daily-card-chosen" : "daily-card-face"),
            (Prize = InventoryReward.Picture(reward, PrizeSize)).At(.5f, .5f, 0, -42),
            words.Size(190, 70).At(.5f, 1, 0, -30));
    }

    protected override void Frame()
    {
        var seat = Inside.Find<Seat>()!;
        float goal = CanBeChosen && area != null && Run.Get<MouseOver>().Area == area ? -Lift : 0;
        seat.Offset = new(0, float.Lerp(seat.Offset.Y, goal, .3f));
    }

    public IEnumerator<Wait> TurnOver(RewardItem face, bool wasChosen)
    {
        PlindoAudio.Play(AudioLibrary.SWEEPING);
        Object.TurnTo(0, HalfTurnSeconds);
        yield return Wait.For(Inside.ScaleTo(new Vector3(0, Swell, 1), HalfTurnSeconds));
        (reward, isChosen) = (face, wasChosen);
        Rebuild();
        if (wasChosen) Object.Throw("stars");
        yield return Wait.For(Inside.ScaleTo(wasChosen ? ChosenScale : 1, HalfTurnSeconds));
    }

    public void Dim() => Object.Value(0, 1, DimSeconds, share => Tint(Inside, (float)share));

    static void Tint(SceneObject part, float share)
    {
        byte Mix(byte dark) => (byte)float.Lerp(255, dark, share);
        part.Find<Sprite>()?.Tint = new(Mix(dimmed.Red), Mix(dimmed.Green), Mix(dimmed.Blue));
        for (int i = 0; i < part.Children.Count; i++) Tint(part.Children[i], share);
    }
}
