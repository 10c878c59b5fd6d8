namespace Wemble.LocalServices;

/// <summary>A player or a resident, as teams see them.</summary>
/// <param name="Id">A player's own; below zero for residents.</param>
sealed record Person(long Id, string Name, string Avatar, int Level, int HelpPoints, bool IsOnline)
{
    public static long IdOf(Resident resident) => -1 - resident.Number;
    public static bool IsResident(long id) => id < 0;

    /// <summary>The id as it travels: "r7" for the resident -7.</summary>
    public static string Key(long id) => IsResident(id) ? $"r{-id}" : $"{id}";

    /// <returns>Null: that is no key.</returns>
    public static long? FromKey(string key)
    {
        bool isNumber = long.TryParse(key.TrimStart('r'), out long number);
        if (!isNumber || number <= 0) return null;
        return key[0] == 'r' ? -number : number;
    }
}
