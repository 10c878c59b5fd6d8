using System.ComponentModel;
using System.ComponentModel.DataAnnotations;
using Wemble.AdsAnalytics;
using Wemble.Meta;
using Wemble.Passes;
using Wemble.Shop;

namespace Wemble.DevTools;

/// <summary>
/// Options for the older progressive offer: three packs, which the player takes one after the other. Which packs they see depends on their
/// price group, which the game chooses by their earlier purchases.
/// </summary>
[Category("Progressive Offer")]
sealed class OlderOfferOptions(Run run, InventoryOptions inventoryOptions, TaskOptions taskOptions)
{
    const int TestLevel = 16, TestDay = 2;

    [Option("The last pack that the player has taken. -1 if none was taken."), Range(-1, 3)]
    public int Stage { get; set; } = -1;

    [Option("The price group whose packs the player sees. -1 chooses it by what they have paid."), Range(-1, 2)]
    public int Group { get; set; }

    [Option("Whether the player has ever paid.")]
    public bool UserConverted { get; set; }

    [Option("The player's tier as a buyer."), Range(0, 6)]
    public int UserValue { get; set; }

    [Option("What the player has paid so far, in toman.")]
    public int SpentMoney { get; set; }

    [Option("Whether the packs have a dialog of their own, until the game is closed.")]
    public bool OwnWindow
    {
        get => ProgressiveOfferServerConfig.Get().isActive;
        set => ProgressiveOfferServerConfig.Get().isActive = value;
    }

    [Option("Shows the three packs. If the offer doesn't run now, it starts for one day.", ClosesPanel = true)]
    public void OpenProgressiveOfferPopup()
    {
        var model = ProgressiveOfferModel.Current;
        var now = run.Clock.Now;
        if (model.endDate <= now) model.SetEventConfigs(nameof(ProgressiveOffersName.Van), now, now.AddDays(1));
        ProgressiveOfferPopup.Open();
    }

    [Option("Forgets the packs that were taken and all payments, and opens the scene again.")]
    public void ResetProgressiveOfferPrefs()
    {
        ResetOffer(group: -1, tier: 0, paid: 0);
        run.Scenes.Open(run.Scenes.Active);
    }

    [Option("Makes the player one who never paid, at level 16 and the last task of day 2.", OptionPlace.Map, ClosesPanel = true)]
    public void SetGroup1() => GoToOffer(group: 0, tier: 0, paid: 0);

    [Option("Makes the player one who paid a little, at level 16 and the last task of day 2.", OptionPlace.Map, ClosesPanel = true)]
    public void SetGroup2() => GoToOffer(group: 1, tier: 1, paid: 100);

    [Option("Makes the player one who paid a lot, at level 16 and the last task of day 2.", OptionPlace.Map, ClosesPanel = true)]
    public void SetGroup3() => GoToOffer(group: 2, tier: 3, paid: 101000);

    [Option("Stores Stage as the last pack that the player has taken.")]
    public void SetStageValue() => ProgressiveOfferPrefData.CurrentStage = Stage;

    [Option("Stores Group, and chooses the packs again.")]
    public void SetGroupValue() => ChangeAndChoosePacks(() => ProgressiveOfferPrefData.UserGroup = Group);

    [Option("Stores UserConverted. A price group that is already chosen stays.")]
    public void SetUserConverted() => ChangeAndChoosePacks(() => AdjustPref.FirstPurchaseCoinSended = UserConverted);

    [Option("Raises the player's tier to UserValue. This can't lower it.")]
    public void SetUserValue() => ChangeAndChoosePacks(() => SODatabase.SetUserValue(UserValue));

    [Option("Stores SpentMoney. A price group that is already chosen stays.")]
    public void SetSpentMoney() => ChangeAndChoosePacks(() => SODatabase.SetSpecialOfferUserPaidAmountUntilNow(SpentMoney));

    /// <summary>Puts the player into this price group, and goes to the level and the task at which the offer is tested.</summary>
    void GoToOffer(int group, int tier, int paid)
    {
        ResetOffer(group, tier, paid);
        inventoryOptions.ItemValue = TestLevel;  // the number that SetLastLevel stores
        inventoryOptions.SetLastLevel();
        taskOptions.Day = TestDay;
        taskOptions.TaskIndex = run.Get<MetaDataRepository>().FindDayModel(TestDay)?.Tasks.Count ?? 1;  // the day's last task
        taskOptions.CreateAllItemBeforeTask();
    }

    /// <summary>Forgets which packs the player has taken, and stores their price group and what they have paid so far.</summary>
    /// <param name="tier">The player's tier as a buyer. A higher tier that they already have stays.</param>
    static void ResetOffer(int group, int tier, int paid) => ChangeAndChoosePacks(() =>
    {
        ProgressiveOfferPrefData.CurrentStage = -1;  // no pack is taken
        ProgressiveOfferPrefData.UserGroup = group;
        AdjustPref.FirstPurchaseCoinSended = paid > 0;
        SODatabase.SetUserValue(tier);
        SODatabase.SetSpecialOfferUserPaidAmountUntilNow(paid);
    });

    /// <summary>Changes what is stored about the player, and then chooses the packs again, because they depend on it.</summary>
    static void ChangeAndChoosePacks(Action change)
    {
        change();
        ProgressiveOfferModel.Current.SetEventPowerUpsConfigs();
    }
}
