using Wemble.Inventory;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Events;

/// <summary>Shows for each chest how many medals fill it, and which rewards it contains.</summary>
public sealed class BeginnersLuckInfo : BeginnersLuckPopup
{
    public const string Path = "popups/beginners-luck-info";
    const int MaxRows = 3;
    const float RowWidth = 980, WidthForRewards = 500;

    public static void Show() => MainContainer.PopupManager.ShowDialog<BeginnersLuckInfo>(Path);

    protected override Component Build() => WithHazelnut(Panel(
        Look.Normal, LocalizationTerms.Meta.Popup.BeginnersLuck.BeginnersLuckInfo.Title, CloseSelf,
    [
        Caption(LocalizationTerms.Meta.Popup.BeginnersLuck.BeginnersLuckInfo.Description).OneLine(),
        .. Luck.Config.milestones.Take(MaxRows).Select(ChestRow),
        Space(height: 4),
    ]).Wide(RowWidth + 110));

    static Component ChestRow(MilestoneData chest, int index)
    {
        RewardItem[] rewards = [.. chest.Rewards()];
        float rewardSize = Math.Min(92, WidthForRewards / InventoryReward.WidthShare / Math.Max(1, rewards.Length));
        return Row(Theme.Inner,
            Icon("luck-medal", 110), Text(Digits(chest.medalCount)).Sized(60).OneLine().Wide(90), Icon(LuckChest.PictureOf(index), 160),
            Row(0, Each(rewards, reward => Reward(reward, rewardSize))), Space().Grow()).Inset().Pad(24, 4).Size(RowWidth, 172);
    }

    /// <summary>The reward's picture and its amount: "100" coins, "2 hrs" of infinite hearts, "x3" of all others.</summary>
    static Component Reward(RewardItem reward, float size)
    {
        string amount = reward.Type switch
        {
            RewardType.Coin => Digits(reward.Value),
            RewardType.InfiniteHeart => Hours(reward.Value / 60),
            _ => Times(reward.Value),
        };
        return Column(size * .04f, InventoryReward.Picture(reward, size), Text(amount).Sized(size * .4f).OneLine())
            .Wide(size * InventoryReward.WidthShare);
    }

    static string Hours(int hours)
    {
        string plural = hours >= 2 && !TranslationUtil.IsPersian() ? "s" : "";
        return $"{Digits(hours)} {LocalizationTerms.General.Utils.Time.HourShort}{plural}";
    }
}
