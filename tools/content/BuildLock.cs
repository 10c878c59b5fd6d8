using System.Security.Cryptography;
using System.Text;

namespace Wemble.ContentBuilder;

/// <summary>Lets builds of one folder go one after the other: the second then finds everything done.</summary>
static class BuildLock
{
    public static IDisposable Take(string content)
    {
        string name = Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(content)))[..16];
        var mutex = new Mutex(false, $"wemble-content-{name}");
        try { mutex.WaitOne(); }
        catch (AbandonedMutexException) { } // Another build was killed; its lock is ours now.
        return mutex;
    }
}
