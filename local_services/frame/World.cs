using System.Security.Cryptography;
using System.Text;

namespace Wemble.LocalServices;

/// <summary>
/// One server with its database, its key and its clock. Several games can use the same one. The host is the person who runs the server.
/// </summary>
public sealed class World : IDisposable
{
    const int KeyBytes = 32;
    const string DatabaseName = "server.db", KeyName = "server.key";

    /// <summary>
    /// The clock only counts as set back if it is more than this behind the last request. Two requests that arrive together may read the
    /// clock in the other order.
    /// </summary>
    static readonly TimeSpan clockTolerance = TimeSpan.FromSeconds(1);

    readonly Database database;

    /// <summary>The random numbers of a simulated server. Null in a real one.</summary>
    readonly Random? simulatedRandom;

    DateTimeOffset? lastRequestAt;

    World(Database database, byte[]? key, Random? simulatedRandom, TimeProvider clock, string? folder)
    {
        this.database = database;
        this.simulatedRandom = simulatedRandom;
        Clock = clock;
        Folder = folder;
        Faults = new(folder == null ? null : Path.Combine(folder, "faults.json"));

        // A server in memory has no key. It signs tokens with a random one, and doesn't encrypt the players' saves.
        Tokens = new(this, key ?? NewSecret(KeyBytes));
        Vault = new(key);

        Calendar = new(this);
        Residents = new(this);
        Limits = new(this);
        Forms = new(this);

        // Only the first start writes this row.
        InTransaction(db => db.Run($"insert or ignore into world values (1, {BitConverter.ToInt32(NewSecret(4))}, {Now})"));
        (Seed, Began) = InTransaction(db => db.One<Origin>($"select seed, began from world"))!;
    }

    sealed record Origin(int Seed, DateTimeOffset Began);

    /// <summary>Makes a server in memory for tests and simulated games. With the same seed it always does the same.</summary>
    public static World Simulated(TimeProvider clock, int seed = 1) => new(Database.InMemory(), null, new(seed), clock, null);

    /// <summary>Opens the server whose data is in this folder, or makes a new one there.</summary>
    /// <param name="mayBeginAnew">
    /// What happens if players' data from an earlier start is lost, because files are damaged or missing. True: the server begins without
    /// this data. False: the method throws an exception, so that the host can put back a backup.
    /// </param>
    public static World Open(string folder, TimeProvider clock, bool mayBeginAnew = false)
    {
        Directory.CreateDirectory(folder);
        string keyFile = Path.Combine(folder, KeyName);

        bool mayCreate = mayBeginAnew || !File.Exists(keyFile);  // a key shows that there was a database before
        var (database, isNew) = Database.Open(Path.Combine(folder, DatabaseName), mayCreate, mayReplaceDamaged: mayBeginAnew);
        try
        {
            byte[] key = ReadOrMakeKey(keyFile, database, isNew, mayBeginAnew);
            return new(database, key, simulatedRandom: null, clock, folder);
        }
        catch
        {
            database.Dispose();
            throw;
        }
    }

    /// <summary>Reads the key that encrypts the players' saves in the database and signs their tokens, or makes a new one.</summary>
    /// <param name="mayBeginAnew">Whether saves that can't be decrypted are deleted. Otherwise they are an error.</param>
    static byte[] ReadOrMakeKey(string file, Database database, bool isNewDatabase, bool mayBeginAnew)
    {
        byte[]? key = File.Exists(file) ? File.ReadAllBytes(file) : null;
        if (key?.Length != KeyBytes) key = null;

        // If there are no encrypted saves, fitsSaves is true even without a key.
        bool fitsSaves = database.InTransaction(db => SavesFeature.CanBeDecryptedWith(new(key), db));

        // A new database gets a new key, so that the server doesn't accept tokens from the earlier database.
        if (key != null && fitsSaves && !isNewDatabase) return key;

        // A new key is needed: the old one is missing or wrong, or the database is new.
        if (!fitsSaves)  // there are encrypted saves, but their key is missing or wrong
        {
            if (!mayBeginAnew)
                throw new IOException($"'{file}' is missing or belongs to another server: without it no saved garden opens. "
                    + "Put it back from a backup, or say --anew: each game then sends its garden again.");
            // Keep a copy of the database, because the host may still find the key of these saves.
            string copyFile = PrivateFile.FreeName(Path.ChangeExtension(file, ".db"), "closed");
            database.CopyTo(copyFile);
            database.InTransaction(SavesFeature.DeleteEncrypted);
        }
        bool isWorthKeeping = File.Exists(file) && new FileInfo(file).Length > 0;  // a full disk leaves it empty
        if (isWorthKeeping) PrivateFile.SetAside(file, "before");
        byte[] newKey = RandomNumberGenerator.GetBytes(KeyBytes);
        PrivateFile.Write(file, newKey);
        return newKey;
    }

    /// <summary>Copies the database and the key, which is all that a restore needs. The server may be running meanwhile.</summary>
    public static void BackUp(string folder, string backupFolder)
    {
        Directory.CreateDirectory(backupFolder);
        if (AreSameFolder(folder, backupFolder)) throw new IOException("A backup lies in a folder of its own.");
        Database.Copy(Path.Combine(folder, DatabaseName), Path.Combine(backupFolder, DatabaseName));
        PrivateFile.Write(Path.Combine(backupFolder, KeyName), File.ReadAllBytes(Path.Combine(folder, KeyName)));
    }

    /// <summary>
    /// Writes a file into one folder and looks for it in the other, because links can give the same folder two paths. A backup into the
    /// server's own folder would replace the database that the running server writes to, and everything after that would be lost.
    /// </summary>
    static bool AreSameFolder(string folder, string other)
    {
        string testFile = $"backup-{RandomNumberGenerator.GetHexString(12)}";
        File.WriteAllBytes(Path.Combine(other, testFile), []);
        try { return File.Exists(Path.Combine(folder, testFile)); }
        finally { File.Delete(Path.Combine(other, testFile)); }
    }

    /// <summary>Writes the database of a simulated server into a folder, from which <see cref="Open"/> can continue it.</summary>
    public void CopyTo(string folder)
    {
        Directory.CreateDirectory(folder);
        database.CopyTo(Path.Combine(folder, DatabaseName));
    }

    /// <summary>All code of the server must ask this clock for the time.</summary>
    public TimeProvider Clock { get; set; }
    public DateTimeOffset Now => Clock.GetLocalNow();

    /// <summary>When the server was started for the first time.</summary>
    public DateTimeOffset Began { get; }

    /// <summary>A random number that each server has for good. It makes the results of <see cref="SeededRandom"/> differ.</summary>
    public int Seed { get; }

    /// <summary>The folder with the server's data. Null for a server in memory.</summary>
    public string? Folder { get; }
    public bool IsSimulated => simulatedRandom != null;

    public Faults Faults { get; }

    /// <summary>All requests that a simulated server has received, for tests. A real server doesn't keep them.</summary>
    public List<Request> ReceivedRequests { get; } = [];
    public Action<string> Log { get; set; } = Console.Error.WriteLine;

    /// <summary>
    /// Opens the link with which a payment page leads the player back to the game. A game with its own server sets this. It may be called
    /// on any thread. If it is null, the browser opens the link.
    /// </summary>
    public Action<string>? ReturnFromPaymentPage { get; set; }

    internal BuiltContent Content { get; set; } = BuiltContent.Found;
    internal Tokens Tokens { get; }
    internal Vault Vault { get; }
    internal Calendar Calendar { get; }
    internal Residents Residents { get; }
    internal Limits Limits { get; }
    internal Forms Forms { get; }

    /// <summary>
    /// The rankings of all teams and players, which are calculated again after some minutes. They are kept in memory because they are too
    /// long for the database when there are thousands of players.
    /// </summary>
    internal TeamRankings.Lists? CachedTeamRankings { get; set; }

    /// <summary>
    /// Runs work in a database transaction. Only one transaction runs at a time. If the work throws an exception, all of its changes are
    /// undone. A transaction inside another one becomes a part of that one.
    /// </summary>
    internal T InTransaction<T>(Func<Db, T> work) => database.InTransaction(work);

    internal void InTransaction(Action<Db> work) => database.InTransaction(db =>
    {
        work(db);
        return 0;
    });

    /// <summary>
    /// Called with each request. If the clock was set back, all features correct their stored dates, see
    /// <see cref="Feature.CorrectFutureDates"/>.
    /// </summary>
    internal void CorrectFutureDates()
    {
        var now = Clock.GetUtcNow();
        bool isFirstRequest = lastRequestAt == null;  // the clock may have been set back while the server wasn't running
        bool wasSetBack = now < lastRequestAt - clockTolerance;
        if (isFirstRequest || wasSetBack)
        {
            InTransaction(db =>
            {
                foreach (var feature in Features.All) feature.CorrectFutureDates(this, db);
            });
        }
        lastRequestAt = now;
    }

    /// <summary>Random bytes that nobody can guess. A simulated server returns the same ones in each run.</summary>
    internal byte[] NewSecret(int count)
    {
        if (simulatedRandom == null) return RandomNumberGenerator.GetBytes(count);
        byte[] bytes = new byte[count];
        lock (simulatedRandom) simulatedRandom.NextBytes(bytes);
        return bytes;
    }

    internal string NewSecretText(int bytes = 16) => Convert.ToHexStringLower(NewSecret(bytes));

    /// <summary>
    /// Returns a random number from 0 to below 1 that depends only on the server's seed and on the given numbers. The same numbers always
    /// give the same result, so it needn't be stored.
    /// </summary>
    internal double SeededRandom(params ReadOnlySpan<long> numbers)
    {
        // The bits of the seed and of all numbers are mixed with the constants of the generator SplitMix64.
        ulong bits = (ulong)Seed;
        foreach (long number in numbers)
        {
            bits += (ulong)number + 0x9E3779B97F4A7C15;
            bits = (bits ^ (bits >> 30)) * 0xBF58476D1CE4E5B9;
            bits = (bits ^ (bits >> 27)) * 0x94D049BB133111EB;
            bits ^= bits >> 31;
        }
        return (bits >> 11) / (double)(1UL << 53);  // the upper 53 bits, because a double holds no more
    }

    /// <summary>
    /// Passwords that the server has made, and the ids of games, are stored only as this hash. SAVE: the game shows the player the first
    /// letters of the hash of its id.
    /// </summary>
    internal static string Hash(string secret) => Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(secret)));

    /// <summary>Takes equally long for all texts of the same length, so that nobody can guess a secret by measuring the time.</summary>
    internal static bool AreSameSecrets(string one, string other) =>
        CryptographicOperations.FixedTimeEquals(Encoding.UTF8.GetBytes(one), Encoding.UTF8.GetBytes(other));

    public void Dispose() => database.Dispose();
}
