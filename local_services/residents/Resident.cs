namespace Wemble.LocalServices;

/// <summary>A computer player. Residents of the town take part in contests and teams, so that there are always enough players.</summary>
/// <param name="Number">The index in <see cref="Residents.All"/>.</param>
/// <param name="Character">The name of a character of the story, such as "Toranj". Null for all others.</param>
/// <param name="Avatar">The key of the avatar, from "1" to "36".</param>
/// <param name="WinsPerDay">How many levels the resident wins in a day on average, from 2 to 20.</param>
sealed record Resident(int Number, string? Character, string NameTerm, string Avatar, int StartingLevel, double WinsPerDay)
{
    /// <summary>The name in the form in which it is sent to games, see <see cref="Residents.TranslatableKey"/>.</summary>
    public string Name => Residents.TranslatableKey(NameTerm);
}
