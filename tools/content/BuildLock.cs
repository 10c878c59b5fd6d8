using System.Security.Cryptography;
using System.Text;

namespace Wemble.ContentBuilder;

/// <summary>
/// Makes processes that build or edit the same content folder wait for each other. A second build that has waited then finds everything
/// up to date.
/// </summary>
sealed class BuildLock : IDisposable
{
    readonly Mutex mutex;

    BuildLock(string name) => mutex = new(false, name);

    /// <summary>
    /// Waits until no other process holds the lock of this content folder, then takes it. Dispose the result to release the lock.
    /// </summary>
    public static IDisposable Acquire(string content)
    {
        // The name of a mutex can't contain slashes, so the folder's path is hashed.
        string folder = Path.TrimEndingDirectorySeparator(Path.GetFullPath(content));
        string hash = Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(folder)))[..16];
        var buildLock = new BuildLock($"wemble-content-{hash}");
        try { buildLock.mutex.WaitOne(); }
        catch (AbandonedMutexException) { }  // Another build was killed while it held the lock. We hold it now.
        return buildLock;
    }

    /// <summary>
    /// Releases the lock. Call it on the thread that acquired it. Without the release, other threads of this process would wait until
    /// that thread ends.
    /// </summary>
    public void Dispose()
    {
        mutex.ReleaseMutex();
        mutex.Dispose();
    }
}
