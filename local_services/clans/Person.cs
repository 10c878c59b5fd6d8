namespace Wemble.LocalServices;

/// <summary>A player or a resident, as teams see them.</summary>
/// <param name="Id">A player's own; below zero for residents.</param>
sealed record Person(long Id, string Name, string Avatar, int Level, int HelpPoints, bool IsOnline)
{
    public static long IdOf(Resident resident) => -1 - resident.Number;
    public static bool IsResident(long id) => id < 0;

    /// <summary>As it travels.</summary>
    public static string Key(long id) => IsResident(id) ? $"r{-id}" : $"{id}";

    public static long? FromKey(string key) =>
        long.TryParse(key.TrimStart('r'), out long number) && number > 0 ? key[0] == 'r' ? -number : number : null;
}
