using System.ComponentModel;
using System.ComponentModel.DataAnnotations;
using Wemble.AdsAnalytics;
using Wemble.Foundation;
using Wemble.Host;
using Wemble.Meta;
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

    [Category(Title)] public void SetGroup1() => BeginAs(group: 0, tier: 0, paid: 0);
    [Category(Title)] public void SetGroup2() => BeginAs(group: 1, tier: 1, paid: 100);
    [Category(Title)] public void SetGroup3() => BeginAs(group: 2, tier: 3, paid: 101000);

    /// <summary>At the level and in the story where the packs begin.</summary>
    static void BeginAs(int group, int tier, int paid)
    {
        (ProgressiveOfferPrefData.CurrentStage, AdjustPref.FirstPurchaseCoinSended) = (-1, group > 0);
        SODatabase.SetUserValue(tier);
        SetPaid(paid);
        Recalculate(group);
        MainContainer.MetaInventory.LastLevel = 16;
        StoryRehearsal.DoAllPreviousTask(StoryRehearsal.TaskAt(day: 2, taskIndex: 3)!.Id);
    }

    static void SetPaid(int toman) => SODatabase.SetSpecialOfferUserPaidAmountUntilNow(toman);

    static void Recalculate(int group = -1)
    {
        ProgressiveOfferPrefData.UserGroup = group;
        ProgressiveOfferModel.Current.SetEventPowerUpsConfigs();
    }
}
