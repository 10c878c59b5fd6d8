using Wemble.AdsAnalytics;
using Wemble.Shop;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Passes;

/// <summary>Sells the premium track, on the map or in a level.</summary>
public sealed class MiniSeasonPassPremiumPopup : BasePopup
{
    public const string Path = "popups/mini-pass-premium";

    const FeaturesType Feature = FeaturesType.MiniSeasonPass;

    readonly MiniSeasonPassContainer pass = MainContainer.MiniSeasonPassContainer;

    internal static string HeartsWithBonus
    {
        get
        {
            MainContainer.MaxHeartLogic.FindOrMake(Feature);
            return Digits(MainContainer.MaxHeartLogic.GetMaxHeartWhenFeatureGetsActivated(Feature));
        }
    }

    /// <summary>Another pass may give as many already.</summary>
    static bool BringsHearts
    {
        get
        {
            MainContainer.MaxHeartLogic.FindOrMake(Feature);
            return MainContainer.MaxHeartLogic.GetMaxHeartWhenFeatureGetsActivated(Feature) > MainContainer.MetaInventory.GetMaxHeart();
        }
    }

    protected override bool HidesUnderOtherDialogs => true;

    public static void Open() => MainContainer.PopupManager.ShowDialog<MiniSeasonPassPremiumPopup>(Path);

    protected override Component Build()
    {
        var gifts = MiniSeasonPassPref.GetPackedReward(pass.Definition.MiniSeasonPassStepModels.SelectMany(step => step.premiumCardModel.Rewards()));
        return Panel(Look.Super, LocalizationTerms.Meta.MiniPass.Title, CloseSelf,
            Row(20, BringsHearts ? Icon("pass-hearts", 190) : null, Layers(Rays(400, alpha: .7f).At(.5f, .5f), Icon("golden-ticket", 320)), Icon(pass.AssetModel.rewardAssetModel.bigPrizeSprite, 220)),
            (BringsHearts ? MaxHeartViewSetter.Fill(Speech(LocalizationTerms.Meta.MiniPass.Premium), Feature) : Speech(LocalizationTerms.Meta.MiniPass.PremiumAlone)).Sized(38),
            MiniPassParts.Gifts(gifts, Look.Super),
            Prices.Button(pass.Definition.PurchaseModel.sku, pass.Definition.PurchaseModel.priceInToman, Purchase).Size(460, 116)).Wide(1280);
    }

    void Purchase()
    {
        // A payment that came late may have opened the track behind this dialog.
        if (!pass.NeedToBeConvert)
        {
            CloseSelf();
            return;
        }
        int hearts = MainContainer.MetaInventory.GetMaxHeart();
        Checkout.Buy(pass.Controller.Order(), _ =>
        {
            if (pass.IsPremiumPurchased) ShowMoreHearts(hearts);
            if (!IsGone) CloseNow();
        }, Fail);
    }

    internal static void ShowMoreHearts(int maximumBefore) =>
        MoreHearts.ShowSuccessPopup(Feature, MainContainer.MetaInventory.GetMaxHeart() - maximumBefore, MiniSeasonPassMainPopup.Open);

    static void Fail(PurchaseError error)
    {
        AdjustAnalytics.SendPurchaseFail();
        SaleReports.NoteFailure(error);
        Checkout.ShowFailure(error);
    }
}
