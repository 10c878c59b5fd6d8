using System.Numerics;
using Wemble.Inventory;
using Wemble.Ui;
using static Wemble.Host.Parts;

namespace Wemble.Events;

/// <summary>
/// Shows the progress bar after the player has placed a decoration. The bar slides in from the upper edge and fills. If it reaches a gift,
/// the player unpacks it. Then the bar slides out and the dialog closes by itself.
/// </summary>
public sealed class DecorationEventProgressPopup : BasePopup
{
    public const string Path = "popups/decoration-progress";

    const float BarWidth = 900, SlideDistance = 340;
    const double SlideSeconds = .4, FillSeconds = .8, RestSeconds = .5;

    readonly int placedCount = DecorationEventContainer.Current.Prefs.CollectedMapItemCount;
    Component panel = null!;

    /// <summary>The number of decorations that the bar shows. It moves to the new number while the bar fills.</summary>
    float shownCount;

    /// <summary>The gift that the player gets for the decoration just placed. Null or empty if there is none.</summary>
    public Debt? Gift { get; set; }

    public override bool CanHandleBackButton() => false;

    /// <summary>Other dialogs darken the map. This one doesn't, so that the player sees the new decoration well.</summary>
    protected override void OnCreated() => Object.Find<Shade>()!.Colour = default;

    protected override Component Build()
    {
        shownCount = placedCount - 1;
        panel = Row(Theme.Gap, Icon("map-fair", 140), FairParts.ProgressBar(BarWidth, () => shownCount))
            .Pad(44, 24, 76, 44).On("panel").At(.5f, 0, 0, Theme.Margin);
        panel.Layout().Offset = new(0, -SlideDistance);

        // The empty layer catches all taps, so that the player can't open the gifts on the bar.
        return Layers(panel, Layers().Fill().Tap(() => { })).Fill();
    }

    protected override void Started()
    {
        base.Started();
        Begin(UpdateProgressBarAndGiveRewards());
    }

    IEnumerator<Wait> UpdateProgressBarAndGiveRewards()
    {
        yield return Wait.For(panel.Slide(Vector2.Zero, SlideSeconds).With(Ease.OutBack));
        PlindoAudio.Play(AudioLibrary.REACHING_TARGET);

        // The bar fills up to the new number of decorations.
        var filling = Object.Animate(shownCount, placedCount, FillSeconds, count => shownCount = (float)count);
        yield return Wait.For(filling.With(Ease.InOutSine));
        if (Gift is { IsEmpty: false } gift)
        {
            var dialog = ShowGift(gift);  // the player unpacks the gift there and gets the rewards
            yield return Wait.Until(() => dialog.IsGone);
        }
        yield return Wait.For(panel.Slide(new(0, -SlideDistance), SlideSeconds).With(Ease.InBack).After(RestSeconds));
        CloseNow();
    }

    GiftUnpackerPopup ShowGift(Debt owedRewards)
    {
        // giftPlacement is the number of placed decorations for which the player gets the gift.
        var gifts = DecorationEventContainer.Current.DecorationEventConfig.Gifts;
        string box = gifts.First(gift => gift.giftPlacement == placedCount).giftSpritePath;

        // The picture's name contains the colour of the box, as in "gift-blue-2".
        string colour = box.Split('-').ElementAtOrDefault(1) ?? "";
        return GiftUnpackerPopup.Show(owedRewards, skin: colour);
    }

    /// <summary>If the dialog is removed before the player has unpacked the gift, credits the rewards that are left.</summary>
    protected override void Destroyed() => Gift?.CreditAll();
}
