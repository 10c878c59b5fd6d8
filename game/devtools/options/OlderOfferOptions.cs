using System.ComponentModel;
using System.ComponentModel.DataAnnotations;
using Wemble.AdsAnalytics;
using Wemble.Meta;
using Wemble.Passes;
using Wemble.Shop;
using static Wemble.Passes.ProgressiveOfferPrefData;

namespace Wemble.DevTools;

/// <summary>The three packs that lead to the van.</summary>
[Category("Progressive Offer")]
sealed class OlderOfferOptions(Run run, InventoryOptions stock, TaskOptions story)
{
    const int FirstLevel = 16, FirstDay = 2;

    [Option("The last of the three packs that was taken; -1: none."), Range(-1, 3)]
    public int Stage { get; set; } = -1;

    [Option("Whose packs they see; -1: decided anew by what they have paid."), Range(-1, 2)]
    public int Group { get; set; }

    [Option("They have paid before.")]
    public bool UserConverted { get; set; }

    [Option("Their tier as a buyer."), Range(0, 6)]
    public int UserValue { get; set; }

    [Option("What they have paid so far, in toman.")]
    public int SpentMoney { get; set; }

    [Option("The packs have a window of their own, from the next entry of the map until the game ends.")]
    public bool OwnWindow { get => ProgressiveOfferServerConfig.Get().isActive; set => ProgressiveOfferServerConfig.Get().isActive = value; }

    [Option("Shows the three packs; outside their time, for a day.", ClosesPanel = true)]
    public void OpenProgressiveOfferPopup()
    {
        var (model, now) = (ProgressiveOfferModel.Current, run.Clock.Now);
        if (model.endDate <= now) model.SetEventConfigs(nameof(ProgressiveOffersName.Van), now, now.AddDays(1));
        ProgressiveOfferPopup.Open();
    }

    [Option("No pack is taken and nothing was ever paid; the scene opens anew.")]
    public void ResetProgressiveOfferPrefs()
    {
        BeBuyer(group: -1, tier: 0, paid: 0);
        run.Scenes.Open(run.Scenes.Active);
    }

    [Option("One who never paid, at level 16 and day 2's last task.", OptionPlace.Map, ClosesPanel = true)]
    public void SetGroup1() => BeginAs(group: 0, tier: 0, paid: 0);

    [Option("One who paid a little, at level 16 and day 2's last task.", OptionPlace.Map, ClosesPanel = true)]
    public void SetGroup2() => BeginAs(group: 1, tier: 1, paid: 100);

    [Option("One who paid much, at level 16 and day 2's last task.", OptionPlace.Map, ClosesPanel = true)]
    public void SetGroup3() => BeginAs(group: 2, tier: 3, paid: 101000);

    [Option("Stores Stage.")]
    public void SetStageValue() => CurrentStage = Stage;

    [Option("Stores Group, and chooses the packs anew.")]
    public void SetGroupValue() => Change(() => UserGroup = Group);

    [Option("Stores UserConverted. A group that is decided stays.")]
    public void SetUserConverted() => Change(() => AdjustPref.FirstPurchaseCoinSended = UserConverted);

    [Option("Raises their tier to UserValue; it never falls here.")]
    public void SetUserValue() => Change(() => SODatabase.SetUserValue(UserValue));

    [Option("Stores SpentMoney. A group that is decided stays.")]
    public void SetSpentMoney() => Change(() => SODatabase.SetSpecialOfferUserPaidAmountUntilNow(SpentMoney));

    void BeginAs(int group, int tier, int paid)
    {
        BeBuyer(group, tier, paid);
        stock.ItemValue = FirstLevel;
        stock.SetLastLevel();
        (story.Day, story.TaskIndex) = (FirstDay, run.Get<MetaDataRepository>().FindDayModel(FirstDay)?.Tasks.Count ?? 1);
        story.CreateAllItemBeforeTask();
    }

    static void BeBuyer(int group, int tier, int paid) => Change(() =>
    {
        (CurrentStage, UserGroup, AdjustPref.FirstPurchaseCoinSended) = (-1, group, paid > 0);
        SODatabase.SetUserValue(tier);
        SODatabase.SetSpecialOfferUserPaidAmountUntilNow(paid);
    });

    static void Change(Action change)
    {
        change();
        ProgressiveOfferModel.Current.SetEventPowerUpsConfigs();
    }
}
