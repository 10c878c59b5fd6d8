using System.Numerics;

namespace Tavrin.Base.Utility.Statics;

public static class MathUtilities
{
    const string Digits = "0123456789ABCDEFGHIJKLMNOPQRSTUVWXYZ";

    public static int GetBitMask(params ReadOnlySpan<int> indexes)
    {
        int mask = 0;
        foreach (int index in indexes) mask += 1 << index;
        return mask;
    }

    public static List<int> GetIndexesOfBitMask(int mask)
    {
        var indexes = new List<int>();
        for (uint left = (uint)mask; left != 0; left &= left - 1) indexes.Add(BitOperations.TrailingZeroCount(left));
        return indexes;
    }

    /// <summary>The number in another system: 255 in radix 16 is FF.</summary>
    public static string DecimalToArbitrarySystem(long number, int radix)
    {
        if (radix < 2 || radix > Digits.Length) throw new ArgumentException($"The radix must be >= 2 and <= {Digits.Length}");
        if (number == 0) return "0";
        var text = new Stack<char>();
        for (var left = UInt128.CreateChecked(Int128.Abs(number)); left > 0; left /= (uint)radix) text.Push(Digits[(int)(left % (uint)radix)]);
        return (number < 0 ? "-" : "") + string.Concat(text);
    }
}
