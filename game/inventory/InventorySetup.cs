using Wemble.Host;

namespace Wemble.Inventory;

/// <summary>Makes this folder's scenes, templates and dialogs known to the run.</summary>
static class InventorySetup
{
    public static void Register(Run run)
    {
    }
}
