namespace Wemble.Board;

/// <summary>
/// A group of touching items that one tap clears, and the special or combo that the tap makes out of them. Names call the group a chain.
/// </summary>
public sealed class ChainInfo
{
    public ChainInfo(int levelNumber, int key, IReadOnlyList<Cell> cells, bool canCreateCombo)
    {
        Key = key;
        Cells = cells;
        SpecialItemType = SpecialForSize(levelNumber, cells.Count);
        if (canCreateCombo && cells.Count >= 2) ComputeComboState();
    }

    /// <summary>The <see cref="Cell.ChainKey"/> of the group's cells. When the groups are found again, all get new keys.</summary>
    public int Key { get; }
    public IReadOnlyList<Cell> Cells { get; }
    public int Size => Cells.Count;

    /// <summary>The special that appears when the group is cleared, or None.</summary>
    public ItemType SpecialItemType { get; }
    public bool CanGenerateSpecialItem => SpecialItemType != ItemType.None;

    /// <summary>If this is a group of specials: the combo that they turn into. None for tiles.</summary>
    public ItemType ComboItemType { get; private set; }
    public bool CanGenerateCombo => ComboItemType != ItemType.None;

    /// <summary>The colour of the pinwheel in the group, which the combo clears. None without a pinwheel.</summary>
    public MatchType ComboColor { get; private set; } = MatchType.None;
    public RocketBombDirection RocketBombDirection { get; private set; }

    /// <summary>False once the group has been played. It can't be played again.</summary>
    public bool IsValid { get; internal set; } = true;

    /// <summary>
    /// The special that a group of this size leaves behind, or None. Players meet specials step by step: levels 1 and 2 have none, and
    /// level 3 has no pinwheels.
    /// </summary>
    public static ItemType SpecialForSize(int levelNumber, int size)
    {
        if (levelNumber is 1 or 2) return ItemType.None;
        if (size < 5) return ItemType.None;
        if (size <= 7) return ItemType.Rocket;
        if (size <= 9 || levelNumber == 3) return ItemType.Bomb;
        return ItemType.DiscoBall;
    }

    void ComputeComboState()
    {
        int pinwheels = 0, bombs = 0, rockets = 0;
        bool isLastRocketHorizontal = false;
        foreach (var cell in Cells)
        {
            var item = cell.CurrentItem!;
            switch (item.ItemType)
            {
                case ItemType.DiscoBall:
                    pinwheels++;
                    ComboColor = item.MatchType;
                    break;
                case ItemType.Bomb:
                    bombs++;
                    break;
                case ItemType.Rocket:
                    rockets++;
                    isLastRocketHorizontal = item is IRocket { IsHorizontal: true };
                    break;
            }
        }

        // The two strongest specials decide: pinwheels before bombs, bombs before rockets.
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

        if (ComboItemType != ItemType.RocketAndBomb) return;
        if (rockets > 1) RocketBombDirection = RocketBombDirection.Both;
        else RocketBombDirection = isLastRocketHorizontal ? RocketBombDirection.Horizontal : RocketBombDirection.Vertical;
    }
}

/// <summary>A rocket that lies on the board. Its direction decides which lines its combo with a bomb clears.</summary>
public interface IRocket
{
    bool IsHorizontal { get; }
}
