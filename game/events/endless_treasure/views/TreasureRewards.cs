using Wemble.Inventory;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Events;

/// <summary>What a card gives: up to three things, else its coins and a chest. Taken, each floats up and is credited.</summary>
sealed class TreasureRewards(IReadOnlyList<RewardItem> rewards) : View
{
    const int MostShown = 3;
    const float Big = 170, Medium = 104, Small = 80, Rise = 150, Aside = 62;
    const double BetweenItems = .15, Pace = .83, LifeSeconds = 1.5 / Pace, FadesAfter = .6 / Pace, FadeSeconds = .625 / Pace;

    readonly List<(RewardItem Reward, Component Part)> claimed = [];

    protected override Component Build()
    {
        var coins = rewards.FirstOrDefault(reward => reward.Type == RewardType.Coin);
        RewardItem[] others = [.. rewards.Where(reward => reward.Type != RewardType.Coin)];
        var top = coins == null ? null : Item(coins, rewards.Count == 1 ? Big : Medium);
        Component things = rewards.Count switch
        {
            > MostShown => Column(0, top, Chest(others, coins == null ? Big : Medium)),
            MostShown when coins == null => Column(0, Item(others[0], Small + 10), Row(0, Each(others.Skip(1), SmallItem))),
            MostShown => Column(0, top, Row(0, Each(others, SmallItem))),
            _ => Row(0, [top, .. Each(others, reward => Item(reward, rewards.Count == 1 ? Big : Medium))]),
        };
        return Layers([things, .. Each(rewards, Claimed)]);
    }

    static Component SmallItem(RewardItem reward) => Item(reward, Small);

    static Component Item(RewardItem reward, float size) =>
        Column(0, InventoryReward.Picture(reward, size).Size(size, size), Text(InventoryReward.Amount(reward)).Sized(Math.Clamp(size * .32f, 26, 46)).OneLine())
            .Wide(Math.Max(size + 12, 104)).Named($"{reward.Type}");

    static Component Chest(RewardItem[] inside, float size)
    {
        var chest = Layers(Icon("chest", size), Icon("info", 40).At(1, 1, 14, 4)).Named("chest");
        ProgressRewardBubble? tip = null;
        return chest.Tap(() =>
        {
            if (tip.OrNullIfGone() is { } open) open.CloseBubble();
            else tip = ProgressRewardBubble.Show(chest, inside, () => { });
        });
    }

    Component Claimed(RewardItem reward)
    {
        var part = Row(6, InventoryReward.Picture(reward, 84), WhiteText(InventoryReward.Amount(reward, plus: true), 46, ButtonLook.Gold.Outline)).At(.5f, .5f).Named("claimed");
        part.Object.Active = false;
        claimed.Add((reward, part));
        return part;
    }

    public void SpawnRewards(Debt debt) => Begin(Spawn(debt));

    IEnumerator<Wait> Spawn(Debt debt)
    {
        foreach (var (i, (reward, part)) in claimed.Index())
        {
            debt.Credit(reward);
            Float(part, claimed.Count == 1 ? 0 : (i % 2 * 2 - 1) * Aside, y: -130 + 64 * i);
            yield return Wait.Seconds(BetweenItems);
        }
    }

    static void Float(Component part, float x, float y)
    {
        PlindoAudio.Play(AudioLibrary.ENDLESS_ITEM);
        var fade = part.Object.Add(new Block { Layer = 1 });
        (part.Object.Active, part.Seat().Offset) = (true, new(x, y));
        part.Slide(new(x, y - Rise), LifeSeconds).With(Ease.OutCubic).OnEnd(part.Object.Destroy);
        part.Object.Value(1, 0, FadeSeconds, alpha => fade.Alpha = (float)alpha).After(FadesAfter);
    }
}
