using System.Collections.Concurrent;
using Wemble.Desktop;

namespace Wemble.Tests.Desktop;

public sealed class DoorbellTests : InFolder
{
    [Fact]
    public void OnlyTheGameThatHasTheFolderHearsAStartThereAlsoAfterASignIn()
    {
        string other = Directory.CreateDirectory(Path.Combine(folder, "other")).FullName;
        var heard = new BlockingCollection<string>();
        Assert.False(Doorbell.Ring(folder));
        using (new Doorbell(other, () => heard.Add("other")))
        {
            for (int run = 1; run <= 2; run++)
            {
                using var bell = new Doorbell(folder, () => heard.Add("this"));
                // It listens on a thread of its own, a moment later.
                Assert.True(SpinWait.SpinUntil(() => Doorbell.Ring(folder), TimeSpan.FromSeconds(20)));
                Assert.True(heard.TryTake(out string? who, TimeSpan.FromSeconds(20)) && who == "this");
            }
            Assert.False(Doorbell.Ring(folder));
        }
    }

    /// <summary>On a full disk, or where the folder for pipes has gone, the player still plays, and the game ends as it should.</summary>
    [Fact]
    public void AGameThatNobodyCanCallGoesOn()
    {
        new Doorbell(Path.Combine(folder, "nowhere"), () => { }).Dispose();
        new GamePipe(Path.Combine(folder, "nowhere", "pipe"), _ => { }).Dispose();
    }

    /// <summary>A killed game leaves its name behind.</summary>
    [Fact]
    public void NobodyAnswersForAKilledGame()
    {
        File.WriteAllText(Path.Combine(folder, "wemble.running"), Path.Combine(folder, "nobody"));
        Assert.False(Doorbell.Ring(folder));
    }
}
