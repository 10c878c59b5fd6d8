using Wemble.Host;

namespace Wemble.Foundation;

/// <summary>Makes this folder's scenes, templates and dialogs known to the run.</summary>
static class FoundationSetup
{
    public static void Register(Run run)
    {
    }
}
