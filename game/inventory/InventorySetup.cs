namespace Wemble.Inventory;

/// <summary>Adds the components that refill the hearts and end infinite boosters. They run in all scenes.</summary>
static class InventorySetup
{
    public static void Register(Run run)
    {
        using var here = run.Enter();  // MainContainer needs a current run
        var inventory = run.Root.Make("inventory", newObject =>
        {
            MainContainer.GameHeartController = newObject.Add<GameHeartController>();
            newObject.Add<InfinitInventoryController>();
        });
        run.Scenes.KeepAcrossScenes(inventory);
    }
}
