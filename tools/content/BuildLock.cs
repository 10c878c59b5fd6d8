using System.Security.Cryptography;
using System.Text;

namespace Wemble.ContentBuilder;

/// <summary>Lets builds of one folder, and the commands that edit it, go one after the other: a second build then finds everything done.</summary>
sealed class BuildLock : IDisposable
{
    readonly Mutex mutex;

    BuildLock(string name) => mutex = new(false, name);

    public static IDisposable Take(string content)
    {
        string name = Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(Path.TrimEndingDirectorySeparator(Path.GetFullPath(content)))))[..16];
        var taken = new BuildLock($"wemble-content-{name}");
        try { taken.mutex.WaitOne(); }
        catch (AbandonedMutexException) { } // Another build was killed; its lock is ours now.
        return taken;
    }

    /// <summary>On the thread that took it. Without the release, others of this process would wait until that thread ends.</summary>
    public void Dispose()
    {
        mutex.ReleaseMutex();
        mutex.Dispose();
    }
}
