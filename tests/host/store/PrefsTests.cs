using System.Text;

namespace Wemble.Tests.Host.Store;

public sealed class PrefsTests : InFolder
{
    Run NewRun(string? data = null) => new(new() { Strict = true, Data = data ?? folder });

    string SaveFile => Path.Combine(folder, "wemble.save");

    [Fact]
    public void ValuesOfAllStoresAreKeptAfterARestart()
    {
        using (var run = NewRun())
        {
            var prefs = run.Get<Prefs>();
            prefs.Set("name", "گلاب");
            prefs.Set("count", 7);
            prefs.Set("gone", 1);
            prefs.Encrypted.Set("count", 8);
            prefs.Protected.Set("count", .5f);
            run.Play(prefs.Flush);
            prefs.Delete("gone");
        }
        using (var run = NewRun())
        {
            var prefs = run.Get<Prefs>();
            Assert.Equal(("گلاب", 7, 8, .5f),
                (prefs.Text("name"), prefs.Int("count"), prefs.Encrypted.Int("count"), prefs.Protected.Number("count")));
            Assert.False(prefs.Has("gone"));
            Assert.Equal("none", prefs.Text("count", "none"));
        }
    }

    [Fact]
    public void SecretsCannotBeReadInTheFile()
    {
        using (var run = NewRun()) run.Get<Prefs>().Protected.Set("token", "a-secret-of-the-player");
        Assert.DoesNotContain("a-secret", Encoding.Latin1.GetString(File.ReadAllBytes(SaveFile)));
    }

    [Fact]
    public void ChangesOfOneFrameAreSavedTogether()
    {
        using var run = NewRun();
        var prefs = run.Get<Prefs>();
        run.Play(() =>
        {
            var saved = prefs.Flush();
            prefs.Set("after the call", 1);
            return saved;
        });
        // Copies the files as a killed game would leave them.
        string copy = Directory.CreateDirectory(Path.Combine(folder, "copy")).FullName;
        foreach (string file in Directory.GetFiles(folder)) File.Copy(file, Path.Combine(copy, Path.GetFileName(file)));
        using var next = NewRun(copy);
        Assert.Equal(1, next.Get<Prefs>().Int("after the call"));
    }

    void SaveLevel(int level, bool isKilled = false)
    {
        using var run = NewRun();
        var prefs = run.Get<Prefs>();
        prefs.Encrypted.Set("level", level);
        prefs.Set("garden", new string('g', 400));
        run.Play(prefs.Flush);
        if (isKilled) prefs.CloseWithoutSaving();
    }

    void Damage(string how)
    {
        string key = Path.Combine(folder, "wemble.key");
        byte[] save = File.ReadAllBytes(SaveFile);
        if (how == "key deleted") File.Delete(key);
        if (how == "key replaced") File.WriteAllBytes(key, new byte[32]);
        if (how == "header overwritten") save.AsSpan(0, 100).Fill((byte)'?');
        if (how == "value overwritten") save.AsSpan(save.AsSpan().IndexOf("gggg"u8), 100).Fill((byte)'?');
        File.WriteAllBytes(SaveFile, how switch { "cut" => save[..(save.Length / 2)], "empty" => [], _ => save });
    }

    public static IEnumerable<object[]> Damages =>
        from how in new[] { "key deleted", "key replaced", "header overwritten", "value overwritten", "cut", "empty" }
        from hasCopy in new[] { true, false }
        select new object[] { how, hasCopy };

    [Theory]
    [MemberData(nameof(Damages))]
    public void DamagedSaveIsKeptUnchangedAndReplacedByTheLastGoodCopy(string how, bool hasCopy)
    {
        SaveLevel(6);
        SaveLevel(7, isKilled: true);
        Damage(how);
        if (!hasCopy) File.Delete(Path.Combine(folder, "wemble.copy"));
        byte[] damaged = File.ReadAllBytes(SaveFile);

        for (int start = 0; start < 2; start++)  // the damage is reported at each start until the player has read it
        {
            using var run = NewRun();
            var prefs = run.Get<Prefs>();
            Assert.Equal((hasCopy ? 6 : 0, hasCopy), (prefs.Encrypted.Int("level"), prefs.Damage!.CopyMade != null));
            Assert.Equal(damaged, File.ReadAllBytes(prefs.Damage.KeptAs));
        }
        SaveLevel(8);
        using var later = NewRun();
        Assert.Equal(8, later.Get<Prefs>().Encrypted.Int("level"));
    }

    [Fact]
    public void CopyNeverReplacesAnUndamagedSaveAndCanBeErased()
    {
        SaveLevel(6);
        SaveLevel(7, isKilled: true);
        using (var run = NewRun())
        {
            var prefs = run.Get<Prefs>();
            Assert.Equal((7, null), (prefs.Encrypted.Int("level"), prefs.Damage));
            prefs.EraseCopy();
            prefs.CloseWithoutSaving();
        }
        Damage("cut");
        using var next = NewRun();
        Assert.Equal(0, next.Get<Prefs>().Encrypted.Int("level"));
    }

    [Fact]
    public void FailedSaveIsRepeatedUntilTheDiskWorksAgain()
    {
        var obstacle = Directory.CreateDirectory(Path.Combine(folder, "wemble.key.new"));
        using (var run = NewRun())
        {
            var prefs = run.Get<Prefs>();
            prefs.Encrypted.Set("level", 3);
            Assert.ThrowsAny<Exception>(() => run.Play(prefs.Flush));
            Assert.True(prefs.IsFailing);
            obstacle.Delete();
            Assert.True(run.PlayUntil(() => !prefs.IsFailing, atMost: 1e5));
            prefs.CloseWithoutSaving();
        }
        using var next = NewRun();
        Assert.Equal(3, next.Get<Prefs>().Encrypted.Int("level"));
    }

    [Fact]
    public void FolderThatCannotBeCreatedIsExplainedToThePlayer()
    {
        File.WriteAllText(SaveFile, "a file");
        using var run = NewRun(Path.Combine(SaveFile, "below"));
        Assert.Contains("can't keep its data", Assert.Throws<NoSaveException>(run.Get<Prefs>().WaitUntilOpen).Message);
    }

    [Fact]
    public void TwoGamesNeverShareOneFile()
    {
        using var first = NewRun();
        first.Get<Prefs>().Int("any");
        using var second = NewRun();
        Assert.Throws<NoSaveException>(() => second.Get<Prefs>().Int("any"));
    }

    /// <summary>A virus scanner or a backup program soon releases the file, so the game waits. It doesn't wait for another game.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void LockedSaveIsWaitedForUnlessAnotherGameUsesIt(bool isGame)
    {
        SaveLevel(7);
        using var other = new ValueFile(SaveFile);
        other.Lock();
        other.SetInfo("held", 1);
        using var run = new Run(new()
        {
            Data = folder,
            IsGameAlreadyRunning = () =>
            {
                if (!isGame) other.Dispose();
                return isGame;
            },
        });
        if (isGame) Assert.Equal(SaveObstacle.Taken, Assert.Throws<NoSaveException>(run.Get<Prefs>().WaitUntilOpen).Obstacle);
        else Assert.Equal(7, run.Get<Prefs>().Encrypted.Int("level"));
    }
}
