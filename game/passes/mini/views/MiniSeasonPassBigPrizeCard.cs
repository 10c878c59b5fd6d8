using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Passes;

/// <summary>The plate of sweets at the rug's end: it fills again and again, for who has the premium track.</summary>
/// <param name="stack">As far as the show has come.</param>
sealed class MiniSeasonPassBigPrizeCard(MiniSeasonPassContainer pass, Func<int> stack, Action claim) : View
{
    public const float Width = 310, Height = 600;

    const double PopSeconds = .2, PreviewSeconds = 4;

    (bool IsPremium, int Stack) shown;
    SceneObject preview = null!;

    protected override Component Build()
    {
        shown = (pass.IsPremiumPurchased, stack());
        var plate = Layers(shown.Stack > 0 ? Rays(300).At(.5f, .5f) : null, Icon(pass.AssetModel.rewardAssetModel.bigPrizeSprite, 256))
            .Size(256, 250).Tap(ShowPreview).Named("big prize");
        string words = shown.IsPremium
            ? LocalizationTerms.Meta.Pass.MegaPrizeAgain.Replace("{0}", Digits(pass.Definition.BigPrizeCardModel.pointsNeededToUnlock)) : LocalizationTerms.Meta.Pass.MegaPrizeLocked;
        return Layers(
            Column(10, plate, Text(LocalizationTerms.Meta.Pass.MegaPrize).Sized(42).OneLine(), Layers(Caption(words).Sized(28)).High(84),
                    BigPrizeSigns.Way(shown.IsPremium, shown.Stack, MiniSeasonPassPremiumPopup.Open, claim).Pad(16, 0).Size(220, 76))
                .Pad(28, 46, 28, 40).Size(Width, Height).On("panel-super"),
            BigPrizeSigns.Stack(shown.Stack)?.At(1, 0, -20, 30),
            shown.IsPremium ? null : Icon("lock", 64).At(0, 0, 28, 40),
            Preview());
    }

    Component Preview()
    {
        var bubble = Bubble(ChestRewardItem.List(pass.Definition.BigPrizeCardModel.bigRewardItems, Math.Max(1, shown.Stack)))
            .Holding(Icon("speech-tail-down").At(.5f, 1, 0, 44)).At(.5f, 0, 0, -140);
        (preview, bubble.Object.Active) = (bubble.Object, false);
        return bubble;
    }

    void ShowPreview()
    {
        preview.Active = true;
        preview.StopMotion();
        preview.Scale = new(.4f, .4f, 1);
        preview.Sequence().Then(preview.ScaleTo(1, PopSeconds).With(Ease.OutBack)).Pause(PreviewSeconds).Then(preview.ScaleTo(0, PopSeconds)).OnEnd(() => preview.Active = false);
    }

    protected override void Frame()
    {
        if ((pass.IsPremiumPurchased, stack()) == shown) return;
        Rebuild();
        Inside.Punch(new(.06f, .06f, 0), .4, swings: 2);
    }
}
