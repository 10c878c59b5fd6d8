namespace Wemble.LocalServices;

/// <summary>A part of the server. It is made once a process and holds no state: all state is the <see cref="World"/>'s.</summary>
abstract class Feature
{
    public virtual Migration[] Migrations => [];

    /// <summary>Its timed events, for <c>event/?event_name=</c>.</summary>
    public virtual CalendarEvent[] Events => [];

    public virtual void Map(Routes routes) { }

    public virtual void AddToStartUp(World world, StartUpSections reply) { }

    /// <summary>
    /// The clock was set back, or the server has just started: stored moments that lie further ahead than they can have meant count as now,
    /// or as their longest wait. What nobody waits for may stay.
    /// </summary>
    public virtual void MendMoments(World world, Db db) { }

    /// <summary>For what no cascade can do when an account goes, such as finding its team another leader.</summary>
    public virtual void BeforeDeleting(World world, Db db, Player player) { }

    /// <summary>An account goes, and its game tells by which id the open routes know it. What others' ranks and prizes hang on stays, without a name.</summary>
    public virtual void Forget(World world, Db db, string gameId) { }
}

/// <summary>
/// Runs once in each database. SAVE: never edit, rename or drop one that was released; add the next. Also where only the form of what is stored
/// changes: by a migration that it doesn't know a server sees that a newer one was at work, and leaves the database alone.
/// </summary>
sealed record Migration(string Name, string Sql);
