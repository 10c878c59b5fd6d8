using Wemble.Host;

namespace Wemble.Ui;

/// <summary>Makes this folder's scenes, templates and dialogs known to the run.</summary>
static class UiSetup
{
    public static void Register(Run run)
    {
    }
}
