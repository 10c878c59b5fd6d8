using System.Numerics;
using Wemble.Inventory;
using Wemble.Ui;
using static Wemble.Host.Parts;

namespace Wemble.Events;

/// <summary>After a placement the bar slides in from above, where the gift's words leave it free, fills, hands out the gift that it reaches, and leaves by itself.</summary>
public sealed class DecorationEventProgressPopup : BasePopup
{
    public const string Path = "popups/decoration-progress";

    const float BarWidth = 900, Above = 340;
    const double SlideSeconds = .4, FillSeconds = .8, RestSeconds = .5;

    readonly int placed = DecorationEventContainer.Current.Prefs.CollectedMapItemCount;
    Component panel = null!;
    float filled;
    int given;

    /// <summary>Owed already, by the placement; null or paid: it earned none.</summary>
    public Debt? Gift { get; set; }

    public override bool CanHandleBackButton() => false;

    /// <summary>The new decoration stays in full light.</summary>
    protected override void OnCreated() => Object.Find<Shade>()!.Colour = default;

    protected override Component Build()
    {
        filled = given = placed - 1;
        panel = Row(Theme.Gap, Icon("map-fair", 140), FairParts.Progress(BarWidth, () => filled, () => given))
            .Pad(44, 24, 76, 44).On("panel").At(.5f, 0, 0, Theme.Margin);
        panel.Seat().Offset = new(0, -Above);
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
        yield return Wait.For(Object.Value(filled, placed, FillSeconds, count => filled = (float)count).With(Ease.InOutSine));
        if (Gift is { IsPaid: false } owed)
        {
            var gift = ShowGift(owed);
            yield return Wait.Until(() => gift.IsGone);
        }
        given = placed;
        yield return Wait.For(panel.Slide(new(0, -Above), SlideSeconds).With(Ease.InBack).After(RestSeconds));
        CloseNow();
    }

    GiftUnpackerPopup ShowGift(Debt owed)
    {
        string box = DecorationEventContainer.Current.DecorationEventConfig.Gifts.First(gift => gift.giftPlacement == placed).giftSpritePath;
        return GiftUnpackerPopup.Show(owed, skin: box.Split('-').ElementAtOrDefault(1) ?? "");
    }

    /// <summary>Another screen may have swept it away.</summary>
    protected override void Destroyed() => Gift?.CreditAll();
}
