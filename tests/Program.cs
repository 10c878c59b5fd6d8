using System.Globalization;
using Wemble.Tests.Host.Store;

namespace Wemble.Tests;

/// <summary>The tests as a program of their own: for those that need a second process.</summary>
static class Program
{
    static void Main(string[] args)
    {
        CultureInfo.DefaultThreadCurrentCulture = CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
        if (args is ["save-for-ever", var folder]) KillTests.SaveForEver(folder);
    }
}
