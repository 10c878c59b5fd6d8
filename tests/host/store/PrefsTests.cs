using System.Text;
using Wemble.Host;

namespace Wemble.Tests.Host.Store;

public sealed class PrefsTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("wemble-prefs-").FullName;

    public void Dispose() => Directory.Delete(folder, recursive: true);

    Run NewRun(string? data = null) => new(new() { Strict = true, Data = data ?? folder });

    string SaveFile => Path.Combine(folder, "wemble.save");

    [Fact]
    public void ValuesOfAllStoresComeBackAfterARestart()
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
            Assert.Equal(("گلاب", 7, 8, .5f), (prefs.Text("name"), prefs.Int("count"), prefs.Encrypted.Int("count"), prefs.Protected.Number("count")));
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
    public void WhatChangesInOneFrameIsSavedTogether()
    {
        using var run = NewRun();
        var prefs = run.Get<Prefs>();
        run.Play(() =>
        {
            var saved = prefs.Flush();
            prefs.Set("after the call", 1);
            return saved;
        });
        // What a killed game would leave: the files as they are now.
        string copy = Directory.CreateDirectory(Path.Combine(folder, "copy")).FullName;
        foreach (string file in Directory.GetFiles(folder)) File.Copy(file, Path.Combine(copy, Path.GetFileName(file)));
        using var next = NewRun(copy);
        Assert.Equal(1, next.Get<Prefs>().Int("after the call"));
    }

    [Fact]
    public void ADamagedFileIsSetAsideAndTheGameStarts()
    {
        File.WriteAllText(SaveFile, new string('?', 9000));
        using var run = NewRun();
        run.Get<Prefs>().Set("coins", 3);
        run.Play(run.Get<Prefs>().Flush);
        run.Step();
        Assert.Contains(run.Log, line => line.Contains("damaged"));
        Assert.StartsWith("???", File.ReadAllText(Assert.Single(Directory.GetFiles(folder, "*.damaged-*"))));
    }

    [Fact]
    public void TwoGamesNeverShareOneFile()
    {
        using var first = NewRun();
        first.Get<Prefs>().Int("any");
        using var second = NewRun();
        Assert.Throws<SaveInUseException>(() => second.Get<Prefs>().Int("any"));
    }
}
