using System.Security.Cryptography;
using System.Text;

namespace Wemble.ContentBuilder;

/// <summary>Lets builds of one folder, and the commands that edit it, go one after the other: a second build then finds everything done.</summary>
static class BuildLock
{
    public static IDisposable Take(string content)
    {
        string name = Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(Path.TrimEndingDirectorySeparator(Path.GetFullPath(content)))))[..16];
        var mutex = new Mutex(false, $"wemble-content-{name}");
        try { mutex.WaitOne(); }
        catch (AbandonedMutexException) { } // Another build was killed; its lock is ours now.
        return mutex;
    }
}
