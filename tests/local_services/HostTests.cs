using Microsoft.Data.Sqlite;
using Wemble.LocalServices;

namespace Wemble.Tests.LocalServices;

/// <summary>What people who run a server may do with its files: copy, back up, restore and lose them.</summary>
public sealed class HostTests : InFolder
{
    static readonly string[] halves = ["server.db", "server.key"];

    readonly Clock clock = new(new RunSetup().StartsAt, TimeZoneInfo.Utc);

    string At(string name) => Path.Combine(folder, name);
    World Open(string name, bool mayBeginAnew = false) => World.Open(At(name), clock, mayBeginAnew);

    string Copied(string name, string to, params string[] files)
    {
        Directory.CreateDirectory(At(to));
        foreach (string file in files) File.Copy(Path.Combine(At(name), file), Path.Combine(At(to), file), overwrite: true);
        return to;
    }

    static string Garden(World world) => world.InTransaction(db => world.Vault.Decrypt(db.One<string>($"select data from saves")))!;

    /// <summary>Adds a player with a garden.</summary>
    /// <returns>The player's token.</returns>
    static string Settle(World world, string garden = "a garden") => world.InTransaction(db =>
    {
        var player = Players.Add(world, "device");
        db.Run($"insert into saves (player, data) values ({player.Id}, {new LongText(world.Vault.Encrypt(garden))})");
        return Players.IssueToken(world, TokenKind.Access, player);
    });

    Dictionary<string, string> Files(string name) =>
        Directory.GetFiles(At(name)).ToDictionary(file => Path.GetFileName(file), file => Convert.ToHexString(File.ReadAllBytes(file)));

    /// <summary>The files are copied while the server runs, as if it had been killed.</summary>
    [Fact]
    public void DatabaseAndKeyAreAllThatACopyNeeds()
    {
        using var world = Open("first");
        string token = Settle(world);
        using var copy = Open(Copied("first", "copy", halves));
        Assert.Equal(("a garden", true), (Garden(copy), Players.ByToken(copy, TokenKind.Access, token) != null));
    }

    [Fact]
    public void BackupIsConsistentEvenIfTheServerWritesMeanwhile()
    {
        using var world = Open("first");
        Settle(world, new('x', 100_000));
        bool isDone = false;
        // Each transaction leaves as many players as statistics.
        var writing = Task.Run(() =>
        {
            while (!Volatile.Read(ref isDone))
                world.InTransaction(db =>
                    db.Run($"insert into statistics values ({Players.Add(world, "device").Id}, 1, {new LongText(new('y', 5_000))})"));
        });
        for (int i = 0; i < 5; i++)
        {
            World.BackUp(At("first"), At("backup"));
            using var copy = Open(Copied("backup", $"restored-{i}", halves));
            Assert.Equal(1, copy.InTransaction(db => db.One<int>($"select (select count(*) from players) - (select count(*) from statistics)")));
        }
        Volatile.Write(ref isDone, true);
        writing.GetAwaiter().GetResult();
    }

    [Theory]
    [InlineData("overwritten")]
    [InlineData("cut short")]
    [InlineData("no database")]
    public void ADamagedDatabaseNeverReplacesAGoodBackup(string damage)
    {
        using (var world = Open("first")) Settle(world, new('x', 100_000));
        World.BackUp(At("first"), At("backup"));
        var before = Files("backup");
        using (var file = File.OpenWrite(At("first/server.db")))
        {
            if (damage == "cut short") file.SetLength(file.Length / 2);
            file.Position = damage == "no database" ? 0 : 4096;
            if (damage != "cut short") file.Write(new byte[20_000]);
        }
        Assert.Throws<SqliteException>(() => World.BackUp(At("first"), At("backup")));
        Assert.Equal(before, Files("backup"));
    }

    /// <summary>Otherwise the server would go on writing into a deleted file.</summary>
    [Fact]
    public void ABackupNeverReplacesTheDatabaseThatIsInUse()
    {
        using var world = Open("first");
        File.CreateSymbolicLink(At("link"), At("first"));
        var before = Files("first");
        foreach (string itself in (string[])["first", "first/", "link", "first/../first"])
            Assert.Throws<IOException>(() => World.BackUp(At("first"), At(itself)));
        Assert.Equal(before, Files("first"));
    }

    [Fact]
    public void AfterARestoreAnOldTokenDoesNotOpenANewAccount()
    {
        using var world = Open("first");
        World.BackUp(At("first"), At("backup"));
        string token = Settle(world);
        using var restored = Open("backup");
        string newcomers = Settle(restored);
        Assert.Equal((false, true), (Players.ByToken(restored, TokenKind.Access, token) != null,
            Players.ByToken(restored, TokenKind.Access, newcomers) != null));
    }

    [Theory]
    [InlineData("the key alone")]
    [InlineData("an empty database")]
    [InlineData("the database alone")]
    [InlineData("another's key")]
    public void IncompleteBackupStopsTheStartAndChangesNothing(string found)
    {
        using (var world = Open("first")) Settle(world);
        using (var other = Open("other")) Settle(other);
        Copied("first", "half", found == "the key alone" ? ["server.key"] : found == "the database alone" ? ["server.db"] : halves);
        if (found == "an empty database") File.WriteAllBytes(At("half/server.db"), []);
        if (found == "another's key") Copied("other", "half", "server.key");
        var before = Files("half");
        Assert.Contains("--anew", Assert.Throws<IOException>(() => Open("half")).Message);
        Assert.Equal(before, Files("half"));

        // If the missing file is lost, the server can start with an empty database. The files that were found are kept.
        for (int start = 0; start < 2; start++)
            using (var anew = Open("half", mayBeginAnew: start == 0)) Assert.False(anew.InTransaction(db => db.Any($"select 1 from saves")));
        if (before.TryGetValue("server.key", out string? key)) Assert.Contains(key, Files("half").Values);
        if (found is "the database alone" or "another's key")
        {
            File.Move(Directory.GetFiles(At("half"), "server.db.closed*").Single(), At("half/server.db"), overwrite: true);
            using var completed = Open(Copied("first", "half", "server.key"));
            Assert.Equal("a garden", Garden(completed));
        }
    }

    /// <summary>This also holds for the game's own server, which may replace a damaged database by a new one.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void DatabaseOfANewerServerIsNotChanged(bool mayBeginAnew)
    {
        using (var world = Open("first"))
        {
            Settle(world);
            world.InTransaction(db => db.Run($"insert into migrations values ('saves/99')"));
        }
        var before = Files("first");
        Assert.Contains("update", Assert.Throws<IOException>(() => Open("first", mayBeginAnew)).Message);
        Assert.Equal(before, Files("first"));
    }

    /// <summary>If a server is killed while it answers many requests, the last changes are only in the database's journal.</summary>
    [Fact]
    public void ChangesInALeftoverJournalAreKept()
    {
        using (var world = Open("first")) Settle(world);
        using var killed = new SqliteConnection($"Data Source={At("first/server.db")};Pooling=false");
        killed.Open();
        new Db(killed).Run($"update players set device = 'in the journal'");
        using (var today = Open(Copied("first", "today", [.. halves, "server.db-wal"]))) Assert.Equal("a garden", Garden(today));
        using var copy = Open(Copied("today", "copy", halves));
        Assert.Equal("in the journal", copy.InTransaction(db => db.One<string>($"select device from players")));
    }
}
