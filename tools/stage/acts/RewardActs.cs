using Wemble.Inventory;
using Wemble.Ui;

namespace Wemble.Stage;

/// <summary>The three reward dialogs, with <c>--count</c> things in them.</summary>
static class RewardActs
{
    public static readonly RewardItem[] Samples =
    [
        new(RewardType.Coin, 250), new(RewardType.InfiniteHeart, 90), new(RewardType.Rocket, 3), new(RewardType.Rake, 1),
        new(RewardType.InfiniteBomb, 60), new(RewardType.Star, 2),
    ];

    static IEnumerable<RewardItem> Rewards(Options options) => Samples.Take(options.Int("count", 3));

    /// <summary>With <c>--bought NAME</c> a purchase.</summary>
    [Act("gift", Samples = ["", "--bought Basket"])]
    static void GiveGift(Run run, Options options)
    {
        Acts.OpenMap(run);
        if (options.Has("bought"))
        {
            var debt = MainContainer.OwedRewards.Owe(null, Rewards(options));
            debt.BoughtAs = options.Text("bought", "");
            GiftUnpackerPopup.Show(debt);
            return;
        }
        MainContainer.PopupManager.ShowDialog<GiftUnpackerPopup>(GiftUnpackerPopup.Path).SetConfig(
            options.Has("cosmetic") ? Rewards(options).Prepend(new(RewardType.Cosmetic, 1) { TaskModel = new Meta.TaskModel { Id = 1, TaskIcon = "iso-divan" } }) : Rewards(options),
            AnalyticsEventType.None, skin: options.Text("skin", ""));
    }

    [Act("chest")]
    static void OpenChest(Run run, Options options)
    {
        Acts.OpenMap(run);
        var chest = MainContainer.PopupManager.ShowDialog<RewardPopup>(RewardPopup.Path);
        chest.RewardIndex = options.Int("index", 0);
        chest.SetConfig(Rewards(options), AnalyticsEventType.None);
    }

    [Act("prize")]
    static void ShowPrize(Run run, Options options)
    {
        Acts.OpenMap(run);
        MainContainer.PopupManager.ShowDialog<RewardControllerPopup>(RewardControllerPopup.Path).ConfigPopup(new()
        {
            Title = LocalizationTerms.General.Feature.Cat.Name, Figure = "cat-walking", CommonRewards = [.. Rewards(options)],
        });
    }
}
