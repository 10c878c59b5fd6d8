namespace Wemble.LocalServices;

/// <summary>Somebody who can be a member of a team: a player, or a computer player (<see cref="Resident"/>).</summary>
/// <param name="Id">The player's id. Residents have ids below zero.</param>
sealed record Person(long Id, string Name, string Avatar, int Level, int HelpPoints, bool IsOnline)
{
    public static long IdOf(Resident resident) => -1 - resident.Number;
    public static bool IsResident(long id) => id < 0;

    /// <summary>The id as it is sent to games: "r7" for the resident -7.</summary>
    public static string Key(long id) => IsResident(id) ? $"r{-id}" : $"{id}";

    /// <returns>Null if the text is no such key.</returns>
    public static long? FromKey(string key)
    {
        bool isNumber = long.TryParse(key.TrimStart('r'), out long number);
        if (!isNumber || number <= 0) return null;
        return key[0] == 'r' ? -number : number;
    }
}
