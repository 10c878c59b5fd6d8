using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Passes;

/// <summary>
/// The big prize at the end of the mini pass's track: a plate of sweets that players with the premium track can win again and again.
/// </summary>
/// <param name="getCount">
/// How many big prizes the screen shows. During the animation of the medals they can be fewer than the stored ones.
/// </param>
sealed class MiniSeasonPassBigPrizeCard(MiniSeasonPassContainer pass, Func<int> getCount, Action claim) : View
{
    public const float Width = 310, Height = 600;

    const double PopSeconds = .2, PreviewSeconds = 4;

    (bool IsPremium, int Count) shown;

    /// <summary>The bubble that lists the contents of the prize. It is hidden until the player taps the plate.</summary>
    SceneObject contents = null!;

    protected override Component Build()
    {
        shown = (pass.IsPremiumPurchased, getCount());
        var plate = Layers(shown.Count > 0 ? Rays(300).At(.5f, .5f) : null, Icon(pass.AssetModel.rewardAssetModel.bigPrizeSprite, 256))
            .Size(256, 250).Tap(ShowContents).Named("big prize");
        string text = shown.IsPremium
            ? LocalizationTerms.Meta.Pass.MegaPrizeAgain.Replace("{0}", Digits(pass.Definition.BigPrizeCardModel.pointsNeededToUnlock))
            : LocalizationTerms.Meta.Pass.MegaPrizeLocked;
        return Layers(
            Column(10, plate, Text(LocalizationTerms.Meta.Pass.MegaPrize).Sized(42).OneLine(), Layers(Caption(text).Sized(28)).High(84),
                    BigPrizeSigns.MakeButton(shown.IsPremium, shown.Count, MiniSeasonPassPremiumPopup.Open, claim).Pad(16, 0).Size(220, 76))
                .Pad(28, 46, 28, 40).Size(Width, Height).On("panel-super"),
            BigPrizeSigns.CountBadge(shown.Count)?.At(1, 0, -20, 30),
            shown.IsPremium ? null : Icon("lock", 64).At(0, 0, 28, 40),
            MakeContents());
    }

    Component MakeContents()
    {
        var bubble = Bubble(ChestRewardItem.List(pass.Definition.BigPrizeCardModel.bigRewardItems, Math.Max(1, shown.Count)))
            .Holding(Icon("speech-tail-down").At(.5f, 1, 0, 44)).At(.5f, 0, 0, -140);
        contents = bubble.Object;
        contents.Active = false;
        return bubble;
    }

    void ShowContents()
    {
        contents.Active = true;
        contents.StopMotion();
        contents.Scale = new(.4f, .4f, 1);
        contents.Sequence()
            .Then(contents.ScaleTo(1, PopSeconds).With(Ease.OutBack))
            .Pause(PreviewSeconds)
            .Then(contents.ScaleTo(0, PopSeconds))
            .OnEnd(() => contents.Active = false);
    }

    protected override void Frame()
    {
        if ((pass.IsPremiumPurchased, getCount()) == shown) return;
        Rebuild();
        Inside.Punch(new(.06f, .06f, 0), .4, swings: 2);
    }
}
