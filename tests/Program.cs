using System.Globalization;
using Wemble.Tests.Host.Store;

namespace Wemble.Tests;

/// <summary>Some tests start this program as a second process, for example to kill it while it saves.</summary>
static class Program
{
    static void Main(string[] args)
    {
        CultureInfo.DefaultThreadCurrentCulture = CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
        if (args is ["save-for-ever", var folder]) KillTests.SaveForEver(folder);
    }
}
