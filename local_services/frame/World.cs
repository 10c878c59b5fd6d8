using System.Security.Cryptography;
using System.Text;

namespace Wemble.LocalServices;

/// <summary>All that one server knows: database, clock, key and faults. Several games may share one; it outlives them.</summary>
public sealed class World : IDisposable
{
    const int KeyBytes = 32;
    const string DatabaseName = "server.db", KeyName = "server.key";

    /// <summary>Of two requests at a time the later may have looked at the clock first.</summary>
    static readonly TimeSpan sideBySide = TimeSpan.FromSeconds(1);

    readonly Database database;
    readonly Random? chance;
    DateTimeOffset lastAsked = DateTimeOffset.MaxValue;

    World(Database database, byte[]? key, Random? chance, TimeProvider clock, string? folder)
    {
        (this.database, this.chance, Clock, Folder) = (database, chance, clock, folder);
        Faults = new(folder == null ? null : Path.Combine(folder, "faults.json"));
        (Tokens, Vault) = (new(this, key ?? Secret(KeyBytes)), new(key));
        (Calendar, Residents, Limits, Forms) = (new(this), new(this), new(this), new(this));
        Do(db => db.Run($"insert or ignore into world values (1, {BitConverter.ToInt32(Secret(4))}, {Now})"));
        (Seed, Began) = Do(db => db.One<Origin>($"select seed, began from world"))!;
    }

    sealed record Origin(int Seed, DateTimeOffset Began);

    /// <summary>In memory, and the same for the same seed: for tests and simulated games.</summary>
    public static World Simulated(TimeProvider clock, int seed = 1) => new(Database.InMemory(), null, new(seed), clock, null);

    /// <param name="mayBeginAnew">What is damaged or missing is set aside or made anew, instead of stopping the start.</param>
    public static World Open(string folder, TimeProvider clock, bool mayBeginAnew = false)
    {
        Directory.CreateDirectory(folder);
        string keyFile = Path.Combine(folder, KeyName);
        var (database, isNew) = Database.Open(Path.Combine(folder, DatabaseName), mayBegin: mayBeginAnew || !File.Exists(keyFile), mayBeginAnew);
        try { return new(database, KeyOf(database, isNew, keyFile, mayBeginAnew), null, clock, folder); }
        catch
        {
            database.Dispose();
            throw;
        }
    }

    /// <summary>Gardens lie closed in the database. A key that doesn't open them is half a backup.</summary>
    static byte[] KeyOf(Database database, bool isNew, string file, bool mayBeginAnew)
    {
        byte[]? there = File.Exists(file) && File.ReadAllBytes(file) is { Length: KeyBytes } whole ? whole : null;
        bool isRight = database.Do(db => SavesFeature.AreOpenedWith(new(there), db));
        if (there != null && isRight && !isNew) return there;
        if (!isRight)
        {
            if (!mayBeginAnew) throw new IOException($"'{file}' is missing or belongs to another server: without it no saved garden opens. Put it back from a backup, or say --anew: each game then sends its garden again.");
            database.CopyTo(OwnFile.FreeName(Path.ChangeExtension(file, ".db"), "closed"));
            database.Do(SavesFeature.ForgetClosed);
        }
        if (File.Exists(file)) OwnFile.SetAside(file, "before");
        byte[] made = RandomNumberGenerator.GetBytes(KeyBytes);
        OwnFile.Write(file, made);
        return made;
    }

    /// <summary>All that a restore needs, also while a server is at work there.</summary>
    public static void BackUp(string folder, string to)
    {
        Directory.CreateDirectory(to);
        if (AreOne(folder, to)) throw new IOException("A backup lies in a folder of its own.");
        Database.Copy(Path.Combine(folder, DatabaseName), Path.Combine(to, DatabaseName));
        OwnFile.Write(Path.Combine(to, KeyName), File.ReadAllBytes(Path.Combine(folder, KeyName)));
    }

    /// <summary>Whatever they are called, through links too: a server whose file is replaced writes on where nobody finds it.</summary>
    static bool AreOne(string folder, string other)
    {
        string trace = $"backup-{RandomNumberGenerator.GetHexString(12)}";
        File.WriteAllBytes(Path.Combine(other, trace), []);
        try { return File.Exists(Path.Combine(folder, trace)); }
        finally { File.Delete(Path.Combine(other, trace)); }
    }

    /// <summary>A simulated world can be opened from there, and goes on.</summary>
    public void CopyTo(string folder)
    {
        Directory.CreateDirectory(folder);
        database.CopyTo(Path.Combine(folder, DatabaseName));
    }

    /// <summary>The only source of time.</summary>
    public TimeProvider Clock { get; set; }
    public DateTimeOffset Now => Clock.GetLocalNow();
    public DateTimeOffset Began { get; }
    public int Seed { get; }

    /// <summary>Of its data; null in memory.</summary>
    public string? Folder { get; }
    public bool IsSimulated => chance != null;

    public Faults Faults { get; }

    /// <summary>What a simulated world was asked, for tests. A real one keeps nothing of it.</summary>
    public List<Request> Heard { get; } = [];
    public Action<string> Log { get; set; } = Console.Error.WriteLine;

    /// <summary>Inside the game: takes the link that leads back to it, on any thread. Null: the browser is sent there.</summary>
    public Action<string>? HandLinkToGame { get; set; }

    internal BuiltContent Content { get; set; } = BuiltContent.Found;
    internal Tokens Tokens { get; }
    internal Vault Vault { get; }
    internal Calendar Calendar { get; }
    internal Residents Residents { get; }
    internal Limits Limits { get; }
    internal Forms Forms { get; }

    /// <summary>Of all teams and players, for some minutes. In memory: with thousands of players they are longer than any stored text may be.</summary>
    internal TeamRankings.Lists? TopLists { get; set; }

    /// <summary>One transaction, one at a time: an exception takes all of it back. One inside another is part of that one.</summary>
    internal T Do<T>(Func<Db, T> work) => database.Do(work);

    /// <summary>With every request: a clock that was wrong for a while must not silence anything until its date comes round.</summary>
    internal void MendMoments()
    {
        var now = Clock.GetUtcNow();
        if (now < lastAsked - sideBySide)
            Do(db =>
            {
                foreach (var feature in Features.All) feature.MendMoments(this, db);
            });
        lastAsked = now;
    }

    internal void Do(Action<Db> work) => database.Do(db =>
    {
        work(db);
        return 0;
    });

    /// <summary>Bytes that nobody can guess.</summary>
    internal byte[] Secret(int count)
    {
        if (chance == null) return RandomNumberGenerator.GetBytes(count);
        byte[] bytes = new byte[count];
        lock (chance) chance.NextBytes(bytes);
        return bytes;
    }

    internal string SecretText(int bytes = 16) => Convert.ToHexStringLower(Secret(bytes));

    /// <summary>From 0 to below 1, and always the same for this world and these numbers: chance that needs no table.</summary>
    internal double Chance(params ReadOnlySpan<long> about)
    {
        ulong mixed = (ulong)Seed;
        foreach (long number in about)
        {
            mixed += (ulong)number + 0x9E3779B97F4A7C15;
            mixed = (mixed ^ (mixed >> 30)) * 0xBF58476D1CE4E5B9;
            mixed = (mixed ^ (mixed >> 27)) * 0x94D049BB133111EB;
            mixed ^= mixed >> 31;
        }
        return (mixed >> 11) / (double)(1UL << 53);
    }

    /// <summary>How made-up passwords and all ids by which a server knows a game are stored. SAVE: the game shows how its id's hash begins.</summary>
    internal static string Hash(string secret) => Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(secret)));

    internal static bool AreSame(string one, string other) => CryptographicOperations.FixedTimeEquals(Encoding.UTF8.GetBytes(one), Encoding.UTF8.GetBytes(other));

    public void Dispose() => database.Dispose();
}
