namespace Wemble.LocalServices;

/// <summary>One of the town's people who play along in tables and teams.</summary>
/// <param name="Number">The place in the roster, from 0.</param>
/// <param name="Who">Of the story's people: "Toranj". Null for townsfolk.</param>
/// <param name="Avatar">The key of the face, "1" to "36".</param>
/// <param name="Pace">Wins a day, 2 to 20.</param>
sealed record Resident(int Number, string? Who, string NameTerm, string Avatar, int StartingLevel, double Pace)
{
    /// <summary>As it travels.</summary>
    public string Name => Residents.Says(NameTerm);
}
