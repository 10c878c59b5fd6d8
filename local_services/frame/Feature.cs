namespace Wemble.LocalServices;

/// <summary>
/// A part of the server. One object serves all worlds of the process, so it must not hold any state. State belongs to the <see
/// cref="World"/>.
/// </summary>
abstract class Feature
{
    public virtual Migration[] Migrations => [];

    /// <summary>The feature's events, about which games ask with <c>event/?event_name=</c>.</summary>
    public virtual CalendarEvent[] Events => [];

    /// <summary>Adds the requests that the feature answers.</summary>
    public virtual void Map(Routes routes) { }

    /// <summary>Adds the feature's part to the configuration that a game gets when it starts.</summary>
    public virtual void AddToStartUp(World world, StartUpSections reply) { }

    /// <summary>
    /// Corrects stored dates that lie too far in the future. Called after the server has started, and when its clock was set back. Without
    /// it players might have to wait until the wrong date has come. Dates for which nobody waits can stay.
    /// </summary>
    public virtual void CorrectFutureDates(World world, Db db) { }

    /// <summary>
    /// Called before a player's account is deleted. The database deletes the player's own rows by itself. Here the feature does the rest,
    /// for example finds another leader for the player's team.
    /// </summary>
    public virtual void BeforeDeleting(World world, Db db, Player player) { }

    /// <summary>
    /// Called when a player's account is deleted. Requests that need no account identify the player by <paramref name="gameId"/>. Deletes
    /// what is stored under that id. Scores that decide about the ranks and prizes of others stay, but without the player's name.
    /// </summary>
    public virtual void DeletePlayerData(World world, Db db, string gameId) { }
}

/// <summary>
/// A change of the database, which runs once in each database. SAVE: never change, rename or remove one that was released, but add another
/// one.
/// </summary>
/// <remarks>
/// Also add one if only the format of stored values changes. A server refuses a database with a migration that it doesn't know, because
/// that was written by a newer server.
/// </remarks>
sealed record Migration(string Name, string Sql);
