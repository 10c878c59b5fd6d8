using Wemble.AdsAnalytics;
using Wemble.Shop;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Passes;

/// <summary>Sells the premium track of the mini pass, on the map or in a level.</summary>
public sealed class MiniSeasonPassPremiumPopup : BasePopup
{
    public const string Path = "popups/mini-pass-premium";

    const FeaturesType ThisFeature = FeaturesType.MiniSeasonPass;

    readonly MiniSeasonPassContainer pass = MainContainer.MiniSeasonPassContainer;

    /// <summary>The maximum of hearts that the player has, or would have, with the premium track.</summary>
    static int MaxHeartsWithBonus
    {
        get
        {
            MainContainer.MaxHeartLogic.FindOrMake(ThisFeature);  // a bonus only counts once its model exists
            return MainContainer.MaxHeartLogic.GetMaxHeartWhenFeatureGetsActivated(ThisFeature);
        }
    }

    internal static string MaxHeartsText => Digits(MaxHeartsWithBonus);

    /// <summary>
    /// Whether the premium track would raise the maximum of hearts. It doesn't if another feature gives as many hearts already.
    /// </summary>
    static bool BringsHearts => MaxHeartsWithBonus > MainContainer.MetaInventory.GetMaxHeart();

    protected override bool HidesUnderOtherDialogs => true;

    public static void Open() => MainContainer.PopupManager.ShowDialog<MiniSeasonPassPremiumPopup>(Path);

    protected override Component Build()
    {
        var gifts = MiniSeasonPassPref.GetPackedReward(pass.Definition.MiniSeasonPassStepModels.SelectMany(step =>
            step.premiumCardModel.Rewards()));
        return Panel(Look.Super, LocalizationTerms.Meta.MiniPass.Title, CloseSelf,
            Row(20, BringsHearts ? Icon("pass-hearts", 190) : null, Layers(Rays(400, alpha: .7f).At(.5f, .5f), Icon("golden-ticket", 320)),
                Icon(pass.AssetModel.rewardAssetModel.bigPrizeSprite, 220)),
            (BringsHearts ? MaxHeartViewSetter.Fill(Speech(LocalizationTerms.Meta.MiniPass.Premium), ThisFeature)
                : Speech(LocalizationTerms.Meta.MiniPass.PremiumAlone)).Sized(38),
            MiniPassParts.Gifts(gifts, Look.Super),
            ClockStrip(Countdown(() => pass.RemainingTimeToNextState)),  // the ticket ends with the pass
            Prices.Button(pass.Definition.PurchaseModel.sku, pass.Definition.PurchaseModel.priceInToman, Purchase)
                .Size(460, 116)).Wide(1280);
    }

    void Purchase()
    {
        // While this dialog was open, the pass may have ended, or an earlier payment may have been confirmed.
        bool canStillBuy = pass.NeedToBeConvert;
        if (!canStillBuy)
        {
            CloseSelf();
            return;
        }

        int maxHeartsBefore = MainContainer.MetaInventory.GetMaxHeart();  // the purchase can raise it, and ShowThanks tells the player
        Checkout.Buy(pass.Controller.Order(), onBought: _ => OnBought(), onFailed: OnPurchaseFailed);

        void OnBought()
        {
            // If the pass ended during the payment, the payment may count for the next pass instead.
            if (pass.IsPremiumPurchased) ShowThanks(maxHeartsBefore);
            if (!IsGone) CloseNow();
        }
    }

    /// <summary>Confirms the purchase. If it has raised the maximum of hearts, the dialog about the hearts is enough.</summary>
    static void ShowThanks(int maxHeartsBefore)
    {
        bool hasMoreHearts = MainContainer.MetaInventory.GetMaxHeart() > maxHeartsBefore;
        if (hasMoreHearts)
        {
            ShowMoreHearts(maxHeartsBefore);
            return;
        }
        string text = LocalizationTerms.Meta.MiniPass.Bought;
        SeasonPassRewardItemPopup.Show(() => Icon("golden-ticket", 380), text, MiniSeasonPassMainPopup.Open);
    }

    /// <summary>Shows by how much the maximum of hearts has risen, and then opens the pass's screen.</summary>
    internal static void ShowMoreHearts(int maxHeartsBefore) =>
        MoreHearts.ShowSuccessPopup(ThisFeature, MainContainer.MetaInventory.GetMaxHeart() - maxHeartsBefore, MiniSeasonPassMainPopup.Open);

    static void OnPurchaseFailed(PurchaseError error)
    {
        AdjustAnalytics.SendPurchaseFail();
        SaleReports.NoteFailure(error);
        Checkout.ShowFailure(error);
    }
}
