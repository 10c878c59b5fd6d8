using Wemble.Inventory;
using Wemble.Ui;

namespace Wemble.Stage;

/// <summary>Acts for the three dialogs that give rewards. <c>--count N</c> is the number of rewards.</summary>
static class RewardActs
{
    public static readonly RewardItem[] SampleRewards =
    [
        new(RewardType.Coin, 250), new(RewardType.InfiniteHeart, 90), new(RewardType.Rocket, 3), new(RewardType.Rake, 1),
        new(RewardType.InfiniteBomb, 60), new(RewardType.Star, 2),
    ];

    static IEnumerable<RewardItem> Rewards(Options options) => SampleRewards.Take(options.Int("count", 3));

    /// <summary>
    /// The player unpacks rewards. <c>--bought NAME</c>: the player has bought them as the pack NAME. <c>--cosmetic</c>: with a decoration
    /// among them. <c>--skin NAME</c>: the look of the gift box.
    /// </summary>
    [Act("gift", Samples = ["", "--bought Basket"])]
    static void GiveGift(Run run, Options options)
    {
        Acts.OpenMap(run);
        if (options.Has("bought"))
        {
            var debt = MainContainer.OwedRewards.Owe(source: null, Rewards(options));
            debt.BoughtAs = options.Text("bought", "");
            GiftUnpackerPopup.Show(debt);
            return;
        }
        var popup = MainContainer.PopupManager.ShowDialog<GiftUnpackerPopup>(GiftUnpackerPopup.Path);
        var rewards = Rewards(options);
        if (options.Has("cosmetic"))
        {
            var storyTask = new Meta.TaskModel { Id = 1, TaskIcon = "iso-divan" };  // the task in which the divan is put on the map
            rewards = rewards.Prepend(new(RewardType.Cosmetic, 1) { TaskModel = storyTask });
        }
        popup.SetConfig(rewards, AnalyticsEventType.None, skin: options.Text("skin", ""));
    }

    /// <summary>A chest with rewards. <c>--index 0</c>: an oak chest. Any other number: a royal one.</summary>
    [Act("chest")]
    static void OpenChest(Run run, Options options)
    {
        Acts.OpenMap(run);
        var chest = MainContainer.PopupManager.ShowDialog<RewardPopup>(RewardPopup.Path);
        chest.RewardIndex = options.Int("index", 0);
        chest.SetConfig(Rewards(options), AnalyticsEventType.None);
    }

    /// <summary>The dialog that shows something special, here the cat, together with rewards.</summary>
    [Act("prize")]
    static void ShowPrize(Run run, Options options)
    {
        Acts.OpenMap(run);
        MainContainer.PopupManager.ShowDialog<RewardControllerPopup>(RewardControllerPopup.Path).ConfigPopup(new()
        {
            Title = LocalizationTerms.General.Feature.Cat.Name,
            Figure = "cat-walking",
            CommonRewards = [.. Rewards(options)],
        });
    }
}
