using System.Numerics;

namespace Tavrin.Base.Utility.Statics;

public static class MathUtilities
{
    const string Digits = "0123456789ABCDEFGHIJKLMNOPQRSTUVWXYZ";

    /// <summary>Returns a number in which the bits with these indexes are set.</summary>
    public static int GetBitMask(params ReadOnlySpan<int> indexes)
    {
        int mask = 0;
        foreach (int index in indexes) mask += 1 << index;
        return mask;
    }

    /// <summary>Returns the indexes of the bits that are set in a number.</summary>
    public static List<int> GetIndexesOfBitMask(int mask)
    {
        var indexes = new List<int>();
        uint remaining = (uint)mask;
        while (remaining != 0)
        {
            indexes.Add(BitOperations.TrailingZeroCount(remaining));
            remaining &= remaining - 1;  // clears the lowest bit
        }
        return indexes;
    }

    /// <summary>Writes a number in another numeral system. For example, 255 with radix 16 is "FF".</summary>
    public static string DecimalToArbitrarySystem(long number, int radix)
    {
        if (radix < 2 || radix > Digits.Length) throw new ArgumentException($"The radix must be >= 2 and <= {Digits.Length}");
        if (number == 0) return "0";
        var digits = new Stack<char>();  // the last digit is found first
        var remaining = UInt128.CreateChecked(Int128.Abs(number));  // 128 bits, because the smallest long has no positive counterpart
        while (remaining > 0)
        {
            digits.Push(Digits[(int)(remaining % (uint)radix)]);
            remaining /= (uint)radix;
        }
        string sign = number < 0 ? "-" : "";
        return sign + string.Concat(digits);
    }
}
