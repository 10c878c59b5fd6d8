using System.Collections.Concurrent;
using Wemble.Desktop;

namespace Wemble.Tests.Desktop;

public sealed class SecondStartListenerTests : InFolder
{
    [Fact]
    public void OnlyTheGameThatUsesTheFolderIsToldOfASecondStart()
    {
        string other = Directory.CreateDirectory(Path.Combine(folder, "other")).FullName;
        var heard = new BlockingCollection<string>();
        Assert.False(SecondStartListener.RaiseRunningGame(folder));
        using (new SecondStartListener(other, () => heard.Add("other")))
        {
            for (int run = 1; run <= 2; run++)
            {
                using var listener = new SecondStartListener(folder, () => heard.Add("this"));
                // The game begins to listen a moment later, on a thread of its own.
                Assert.True(SpinWait.SpinUntil(() => SecondStartListener.RaiseRunningGame(folder), TimeSpan.FromSeconds(20)));
                Assert.True(heard.TryTake(out string? who, TimeSpan.FromSeconds(20)) && who == "this");
            }
            Assert.False(SecondStartListener.RaiseRunningGame(folder));
        }
    }

    /// <summary>This happens if the disk is full, or if the folder for pipes doesn't exist.</summary>
    [Fact]
    public void GameRunsEvenIfItsPipeCannotBeCreated()
    {
        new SecondStartListener(Path.Combine(folder, "nowhere"), () => { }).Dispose();
        new GamePipe(Path.Combine(folder, "nowhere", "pipe"), _ => { }).Dispose();
    }

    /// <summary>A killed game leaves the file that names its pipe.</summary>
    [Fact]
    public void KilledGameDoesNotAnswerASecondStart()
    {
        File.WriteAllText(Path.Combine(folder, "wemble.running"), Path.Combine(folder, "nobody"));
        Assert.False(SecondStartListener.RaiseRunningGame(folder));
    }
}
