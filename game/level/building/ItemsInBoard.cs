using Wemble.Board;

namespace Wemble.Level;

/// <summary>How many items of each kind and colour lie on the board.</summary>
sealed class ItemsInBoard
{
    const int Colours = 7;
    readonly int[] counts = new int[Enum.GetValues<ItemType>().Length * Colours];

    public int this[ItemType type, MatchType color] => counts[Place(type, color)];

    public int this[ItemType type]
    {
        get
        {
            int sum = 0;
            for (int i = 0; i < Colours; i++) sum += counts[(int)type * Colours + i];
            return sum;
        }
    }

    public void Increase(ItemType type, MatchType color) => counts[Place(type, color)]++;

    public void Decrease(ItemType type, MatchType color)
    {
        ref int count = ref counts[Place(type, color)];
        count = Math.Max(0, count - 1);
    }

    static int Place(ItemType type, MatchType color) => (int)type * Colours + (color == MatchType.None ? Colours - 1 : (int)color);
}
