using System.ComponentModel;
using System.ComponentModel.DataAnnotations;
using Wemble.AdsAnalytics;
using Wemble.Host;
using Wemble.Shop;

namespace Wemble.Passes;

sealed class OlderOfferOptions
{
    const string Title = "Progressive Offer";

    [Category(Title), Range(-1, 3)] public int Stage { get; set; } = -1;
    [Category(Title), Range(-1, 2)] public int Group { get; set; }
    [Category(Title)] public bool UserConverted { get; set; }
    [Category(Title), Range(0, 6)] public int UserValue { get; set; }
    [Category(Title)] public int SpentMoney { get; set; }

    [Category(Title), Description("The three packs' own window, from the next visit of the map until the game ends.")]
    public bool OwnWindow { get => ProgressiveOfferServerConfig.Get().isActive; set => ProgressiveOfferServerConfig.Get().isActive = value; }

    [Category(Title)] public void SetStageValue() => ProgressiveOfferPrefData.CurrentStage = Stage;
    [Category(Title)] public void SetGroupValue() => Recalculate(Group);

    [Category(Title)]
    public void SetUserConverted()
    {
        AdjustPref.FirstPurchaseCoinSended = UserConverted;
        Recalculate();
    }

    [Category(Title)]
    public void SetUserValue()
    {
        SODatabase.SetUserValue(UserValue);
        Recalculate();
    }

    [Category(Title)]
    public void SetSpentMoney()
    {
        SetPaid(SpentMoney);
        Recalculate();
    }

    [Category(Title)]
    public void OpenProgressiveOfferPopup()
    {
        var now = Run.Current.Clock.Now;
        if (ProgressiveOfferModel.Current.endDate <= now) ProgressiveOfferModel.Current.SetEventConfigs(Title, now, now.AddDays(1));
        ProgressiveOfferPopup.Open();
    }

    [Category(Title)]
    public void ResetProgressiveOfferPrefs()
    {
        (ProgressiveOfferPrefData.CurrentStage, AdjustPref.FirstPurchaseCoinSended) = (-1, false);
        SetPaid(0);
        Recalculate();
        Run.Current.Scenes.Open("Meta");
    }

    static void SetPaid(int toman) => SODatabase.AddSpecialOfferUserPaidAmountUntilNow(toman - SODatabase.GetSpecialOfferUserPaidAmountUntilNow());

    static void Recalculate(int group = -1)
    {
        ProgressiveOfferPrefData.UserGroup = group;
        ProgressiveOfferModel.Current.SetEventPowerUpsConfigs();
    }
}
