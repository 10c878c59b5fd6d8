using Wemble.Inventory;
using Wemble.Meta;

namespace Wemble.Passes;

/// <summary>Gives a chain's prize when the map is free: one that fell due while the game ended, or with a late payment.</summary>
sealed class GardenPrize(Func<bool> isDue, Action give) : Component
{
    /// <summary>Call it in the frame that earns the prize: the ledger owes it until its scene begins.</summary>
    public static void Give(int sceneId)
    {
        Run.Current.Get<OwedRewards>().Owe(null, new RewardItem(RewardType.Cosmetic, 1) { TaskId = sceneId });
        MetaContainer.MetaGameController?.RunScenarioTask(Scene(sceneId));
    }

    /// <summary>Shows it in the town, until the player asks to go back.</summary>
    public static void Preview(int sceneId, string? words, Action back)
    {
        var previews = MetaContainer.PreviewFeatureModel!;
        previews.SetPreview(PreviewFeatureConfigurationData.WithReturn(Scene(sceneId), words, () =>
        {
            previews.EndPreview();
            back();
        }));
    }

    public static TaskModel Scene(int id) => Run.Current.Get<StoryBook>().Scene(id)!;

    protected override void Frame()
    {
        if (MetaContainer.MetaStateModel.IsMapFree && isDue()) give();
    }
}
