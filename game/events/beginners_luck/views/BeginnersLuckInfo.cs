using Wemble.Inventory;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Events;

/// <summary>The chests, the medals that each takes, and what it holds. It lies over the dialog that opened it.</summary>
public sealed class BeginnersLuckInfo : BeginnersLuckPopup
{
    public const string Path = "popups/beginners-luck-info";
    const int MostRows = 3;
    const float RowWidth = 980, RoomForRewards = 500;

    public static void Show() => MainContainer.PopupManager.ShowDialog<BeginnersLuckInfo>(Path);

    protected override Component Build() => WithHazelnut(Panel(Look.Normal, LocalizationTerms.Meta.Popup.BeginnersLuck.BeginnersLuckInfo.Title, CloseSelf,
    [
        Caption(LocalizationTerms.Meta.Popup.BeginnersLuck.BeginnersLuckInfo.Description).OneLine(),
        .. Luck.Config.milestones.Take(MostRows).Select(ChestRow),
        Space(height: 4),
    ]).Wide(RowWidth + 110));

    static Component ChestRow(MilestoneData chest, int index)
    {
        RewardItem[] rewards = [.. chest.Rewards()];
        float size = Math.Min(92, RoomForRewards / InventoryReward.WidthShare / Math.Max(1, rewards.Length));
        return Row(Theme.Inner,
            Icon("luck-medal", 110), Text(Digits(chest.medalCount)).Sized(60).OneLine().Wide(90), Icon(LuckChest.PictureOf(index), 160),
            Row(0, Each(rewards, reward => Reward(reward, size))), Space().Grow()).Inset().Pad(24, 4).Size(RowWidth, 172);
    }

    /// <summary>Coins go without an "x".</summary>
    static Component Reward(RewardItem reward, float size) => reward.Type != RewardType.Coin ? InventoryReward.Make(reward, size)
        : Column(size * .04f, Icon("coin", size), Text(Digits(reward.Value)).Sized(size * .4f).OneLine()).Wide(size * InventoryReward.WidthShare);
}
