namespace Wemble.Board;

/// <summary>A group of touching items that one tap clears, and what it leaves behind.</summary>
public sealed class ChainInfo
{
    public ChainInfo(int level, int key, IReadOnlyList<Cell> cells, bool canCreateCombo)
    {
        Key = key;
        Cells = cells;
        SpecialItemType = SpecialForSize(level, cells.Count);
        if (canCreateCombo && cells.Count >= 2) ComputeComboState();
    }

    public int Key { get; }
    public IReadOnlyList<Cell> Cells { get; }
    public int Size => Cells.Count;

    /// <summary>None when clearing it leaves nothing.</summary>
    public ItemType SpecialItemType { get; }
    public bool CanGenerateSpecialItem => SpecialItemType != ItemType.None;

    /// <summary>For touching specials; None when they don't combine.</summary>
    public ItemType ComboItemType { get; private set; }
    public bool CanGenerateCombo => ComboItemType != ItemType.None;

    /// <summary>Of the pinwheel among them.</summary>
    public MatchType ComboColor { get; private set; } = MatchType.None;
    public RocketBombDirection RocketBombDirection { get; private set; }

    /// <summary>Until it is played: a group is played once at most.</summary>
    public bool IsValid { get; internal set; } = true;

    /// <summary>The first levels keep their players from specials; level 0 has no such rule.</summary>
    public static ItemType SpecialForSize(int level, int size) => size switch
    {
        < 5 => ItemType.None,
        _ when level is 1 or 2 => ItemType.None,
        <= 7 => ItemType.Rocket,
        <= 9 => ItemType.Bomb,
        _ => level == 3 ? ItemType.Bomb : ItemType.DiscoBall,
    };

    void ComputeComboState()
    {
        int pinwheels = 0, bombs = 0, rockets = 0;
        bool isLastHorizontal = false;
        foreach (var cell in Cells)
        {
            var item = cell.CurrentItem!;
            switch (item.ItemType)
            {
                case ItemType.DiscoBall: pinwheels++; ComboColor = item.MatchType; break;
                case ItemType.Bomb: bombs++; break;
                case ItemType.Rocket: rockets++; isLastHorizontal = item is IRocket { IsHorizontal: true }; break;
            }
        }
        ComboItemType = (pinwheels, bombs, rockets) switch
        {
            ( >= 2, _, _) => ItemType.DoubleDiscoBall,
            (1, >= 1, _) => ItemType.DiscoBallAndBomb,
            (1, 0, >= 1) => ItemType.DiscoBallAndRocket,
            (0, >= 2, _) => ItemType.DoubleBomb,
            (0, 1, >= 1) => ItemType.RocketAndBomb,
            (0, 0, >= 2) => ItemType.DoubleRocket,
            _ => ItemType.None,
        };
        if (ComboItemType == ItemType.RocketAndBomb)
            RocketBombDirection = rockets > 1 ? RocketBombDirection.Both : isLastHorizontal ? RocketBombDirection.Horizontal : RocketBombDirection.Vertical;
    }
}

/// <summary>What a group asks of its rockets.</summary>
public interface IRocket
{
    bool IsHorizontal { get; }
}
