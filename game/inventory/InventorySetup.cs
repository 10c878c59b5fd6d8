namespace Wemble.Inventory;

/// <summary>Makes this folder's scenes, templates and dialogs known to the run.</summary>
static class InventorySetup
{
    public static void Register(Run run)
    {
        using var here = run.Enter();  // MainContainer needs a current run
        var keeper = run.Root.Make("inventory", o =>
        {
            MainContainer.GameHeartController = o.Add<GameHeartController>();
            o.Add<InfinitInventoryController>();
        });
        run.Scenes.KeepAcrossScenes(keeper);
    }
}
