using Wemble.Inventory;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Events;

/// <summary>
/// Shows the rewards on a card. If there are more than three, a chest stands for all except the coins. When the player takes the card, the
/// rewards float up and are credited. Rewards from a chest follow one after the other, all others start together.
/// </summary>
sealed class TreasureRewards(IReadOnlyList<RewardItem> rewards) : View
{
    const int MaxShownRewards = 3;
    const float BigPicture = 170, MediumPicture = 104, SmallPicture = 80;

    /// <summary>
    /// Where the rewards float up: the height of the first one, the distance to the next one below it, and the distance from the middle.
    /// </summary>
    const float FirstRewardY = -130, RewardDistance = 64, SidewaysOffset = 62;
    const float FloatHeight = 150;
    const double SecondsBetweenRewards = .15;
    const double Speed = .83, FloatSeconds = 1.5 / Speed, FadeDelay = .375 / Speed, FadeSeconds = .625 / Speed;

    /// <summary>For each reward, the picture and amount that float up. They are hidden until the player takes the card.</summary>
    readonly List<(RewardItem Reward, Component Part)> floatingRewards = [];

    /// <summary>Shows the content of the chest.</summary>
    ProgressRewardBubble? bubble;

    protected override Component Build()
    {
        var coins = rewards.FirstOrDefault(reward => reward.Type == RewardType.Coin);
        RewardItem[] others = [.. rewards.Where(reward => reward.Type != RewardType.Coin)];
        float size = rewards.Count == 1 ? BigPicture : MediumPicture;
        var coinItem = coins == null ? null : Item(coins, size);
        Component content = rewards.Count switch
        {
            > MaxShownRewards => Column(0, coinItem, Chest(others, coins == null ? BigPicture : MediumPicture)),
            MaxShownRewards when coins == null => Column(0, SmallItem(others[0]), Row(0, Each(others.Skip(1), SmallItem))),
            MaxShownRewards => Column(0, coinItem, Row(0, Each(others, SmallItem))),
            _ => Row(0, [coinItem, .. Each(others, reward => Item(reward, size))]),
        };
        return Layers([content, .. Each(rewards, MakeFloatingReward)]);
    }

    static Component SmallItem(RewardItem reward) => Item(reward, SmallPicture);

    static Component Item(RewardItem reward, float size) => Column(0,
        InventoryReward.Picture(reward, size).Size(size, size),
        Text(InventoryReward.Amount(reward)).Sized(Math.Clamp(size * .32f, 26, 46)).OneLine())
        .Wide(Math.Max(size + 12, 104)).Named($"{reward.Type}");

    /// <summary>
    /// A tap on the chest opens a bubble that shows what is inside. It stays open until a second tap, or until the player takes the card.
    /// </summary>
    Component Chest(RewardItem[] content, float size)
    {
        var chest = Layers(Icon("chest", size), Icon("info", 40).At(1, 1, 14, 4)).Named("chest");
        return chest.Tap(() =>
        {
            var openBubble = bubble.OrNullIfGone();
            if (openBubble != null)
            {
                openBubble.CloseBubble();
                return;
            }
            bubble = ProgressRewardBubble.Show(chest, content, closed: () => { }, seconds: double.PositiveInfinity);
        });
    }

    Component MakeFloatingReward(RewardItem reward)
    {
        var amount = WhiteText(InventoryReward.Amount(reward, plus: true), 46, ButtonLook.Gold.Outline);
        var part = Row(6, InventoryReward.Picture(reward, 84), amount).At(.5f, .5f).Named("claimed");
        part.Object.Active = false;
        floatingRewards.Add((reward, part));
        return part;
    }

    public void Credit(Debt debt)
    {
        bubble.OrNullIfGone()?.CloseBubble();  // it would lie under the rewards that float up now
        Begin(CreditAndFloatUp(debt));
    }

    IEnumerator<Wait> CreditAndFloatUp(Debt debt)
    {
        foreach (var (i, (reward, part)) in floatingRewards.Index())
        {
            debt.Credit(reward);

            // A single reward floats up in the middle. Several ones float up on the left and on the right in turn.
            float side = i % 2 == 0 ? -1 : 1;
            float x = floatingRewards.Count == 1 ? 0 : side * SidewaysOffset;
            FloatUp(part, x, y: FirstRewardY + RewardDistance * i);
            bool isInChest = rewards.Count > MaxShownRewards && reward.Type != RewardType.Coin;
            if (isInChest) yield return Wait.Seconds(SecondsBetweenRewards);
        }
    }

    static void FloatUp(Component part, float x, float y)
    {
        PlindoAudio.Play(AudioLibrary.ENDLESS_ITEM);
        var drawing = part.Object.Add(new Block { Layer = 1 });  // draws the reward in front of all cards, and lets it fade
        part.Object.Active = true;
        part.Layout().Offset = new(x, y);
        part.Slide(new(x, y - FloatHeight), FloatSeconds).With(Ease.OutCubic).OnEnd(part.Object.Destroy);
        part.Object.Animate(1, 0, FadeSeconds, alpha => drawing.Alpha = (float)alpha).After(FadeDelay);
    }
}
