using System.Numerics;
using SkiaSharp;
using Wemble.Inventory;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Gifts;

/// <summary>
/// One card of the daily reward. It lies face down until it is turned over. While the player can choose a card, the one under the mouse is
/// raised.
/// </summary>
/// <param name="onChosen">Called when the player taps the card.</param>
sealed class DailyCardItem(Action onChosen) : View
{
    public const float PictureSize = 140;

    /// <summary>How far the card under the mouse is raised.</summary>
    const float HoverOffset = 12;

    /// <summary>The card's height while it is turned over.</summary>
    const float TurningHeight = 1.2f;
    const double HalfTurnSeconds = .3, DimSeconds = .4;

    static readonly SKColor dimColour = new(0xFFCFA6AA);

    /// <summary>Null while the card lies face down.</summary>
    RewardItem? reward;
    bool isChosen;
    TapArea? tapArea;

    public bool CanBeChosen { get; set; }

    /// <summary>The picture of the reward. Null while the card lies face down.</summary>
    public Component? RewardPicture { get; private set; }

    protected override Component Build()
    {
        if (reward == null)
        {
            var back = Icon("daily-card-back").Named(Object.Name);
            tapArea = back.AddTapArea();
            tapArea.Tapped += onChosen;
            return back;
        }
        string amount = reward.Type == RewardType.Coin ? Digits(reward.Value) : InventoryReward.Amount(reward);
        var words = isChosen ? WhiteText(amount, 54, ButtonLook.Secondary.Outline) : Text(amount).Sized(46).OneLine();
        return Layers(
            isChosen ? Rays(640, alpha: .8f).At(.5f, .5f) : null,
            Icon(isChosen ? "daily-card-chosen" : "daily-card-face"),
            (RewardPicture = InventoryReward.Picture(reward, PictureSize)).At(.5f, .5f, 0, -42),
            words.Size(190, 70).At(.5f, 1, 0, -30));
    }

    protected override void Frame()
    {
        var layout = Inside.Find<PartLayout>()!;
        bool isRaised = CanBeChosen && tapArea != null && Run.Get<MouseOver>().Area == tapArea;
        float targetOffset = isRaised ? -HoverOffset : 0;
        layout.Offset = new(0, float.Lerp(layout.Offset.Y, targetOffset, .3f));
    }

    /// <param name="wasChosen">Whether the player gets this card.</param>
    public IEnumerator<Wait> TurnOver(RewardItem cardReward, bool wasChosen)
    {
        PlindoAudio.Play(AudioLibrary.SWEEPING);
        Object.TurnTo(0, HalfTurnSeconds);  // the card was tilted a little

        // The card becomes narrower until it can't be seen. Then it gets its face and becomes wide again.
        yield return Wait.For(Inside.ScaleTo(new Vector3(0, TurningHeight, 1), HalfTurnSeconds));
        reward = cardReward;
        isChosen = wasChosen;
        Rebuild();
        if (wasChosen)
        {
            Object.StartBurst("stars");
            PlindoAudio.Play(AudioLibrary.STAR);
        }
        yield return Wait.For(Inside.ScaleTo(1, HalfTurnSeconds));
    }

    /// <summary>Makes the card darker. This is done with the cards that the player hasn't chosen.</summary>
    public void Dim() => Object.Animate(0, 1, DimSeconds, share => Tint(Inside, (float)share));

    /// <summary>Tints all pictures below this object.</summary>
    /// <param name="share">0 is the normal colour, and 1 is the dim colour.</param>
    static void Tint(SceneObject part, float share)
    {
        part.Find<Sprite>()?.Tint = new(Mix(dimColour.Red), Mix(dimColour.Green), Mix(dimColour.Blue));
        for (int i = 0; i < part.Children.Count; i++) Tint(part.Children[i], share);

        byte Mix(byte dim) => (byte)float.Lerp(255, dim, share);
    }
}
