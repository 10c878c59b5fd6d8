using Wemble.Board;

namespace Wemble.Level;

/// <summary>Counts the items on the board by kind and colour.</summary>
sealed class ItemsInBoard
{
    // Six colours, and one place for items without a colour.
    const int CountsPerType = 7;
    readonly int[] counts = new int[Enum.GetValues<ItemType>().Length * CountsPerType];

    public int this[ItemType type, MatchType color] => counts[IndexOf(type, color)];

    /// <summary>The number of items of this kind in all colours.</summary>
    public int this[ItemType type]
    {
        get
        {
            int sum = 0;
            for (int i = 0; i < CountsPerType; i++) sum += counts[(int)type * CountsPerType + i];
            return sum;
        }
    }

    public void Increase(ItemType type, MatchType color) => counts[IndexOf(type, color)]++;

    public void Decrease(ItemType type, MatchType color)
    {
        ref int count = ref counts[IndexOf(type, color)];
        count = Math.Max(0, count - 1);
    }

    static int IndexOf(ItemType type, MatchType color)
    {
        int colorIndex = color == MatchType.None ? CountsPerType - 1 : (int)color;
        return (int)type * CountsPerType + colorIndex;
    }
}
