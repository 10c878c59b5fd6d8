using System.Runtime.InteropServices;

namespace Wemble.Host;

/// <summary>Lists of plain numbers in built files: their length, then their bytes.</summary>
static class NumberLists
{
    public static void WriteNumbers<T>(this BinaryWriter to, T[] numbers) where T : unmanaged
    {
        to.Write(numbers.Length);
        to.Write(MemoryMarshal.AsBytes(numbers.AsSpan()));
    }

    public static T[] ReadNumbers<T>(this BinaryReader from) where T : unmanaged
    {
        var numbers = new T[from.ReadInt32()];
        from.BaseStream.ReadExactly(MemoryMarshal.AsBytes(numbers.AsSpan()));
        return numbers;
    }
}
