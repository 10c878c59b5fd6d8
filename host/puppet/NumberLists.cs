using System.Runtime.InteropServices;

namespace Wemble.Host;

/// <summary>Writes and reads arrays of numbers in built files: first the length, then the bytes of all numbers.</summary>
static class NumberLists
{
    public static void WriteNumbers<T>(this BinaryWriter writer, T[] numbers) where T : unmanaged
    {
        writer.Write(numbers.Length);
        writer.Write(MemoryMarshal.AsBytes(numbers.AsSpan()));
    }

    public static T[] ReadNumbers<T>(this BinaryReader reader) where T : unmanaged
    {
        var numbers = new T[reader.ReadInt32()];
        reader.BaseStream.ReadExactly(MemoryMarshal.AsBytes(numbers.AsSpan()));
        return numbers;
    }
}
