using Wemble.Inventory;
using Wemble.Meta;

namespace Wemble.Passes;

/// <summary>
/// The prize at the end of an offer: a scene of the story that puts something into the garden. On the map, this component gives a prize
/// that the player has earned but not seen, because the game was closed or the payment came late.
/// </summary>
sealed class GardenPrize(Func<bool> isDue, Action give) : Component
{
    /// <summary>
    /// Plays the scene. Call it in the same frame as the change that earns the prize: the prize is saved as a debt until its scene begins.
    /// </summary>
    public static void Give(int sceneId)
    {
        Run.Current.Get<OwedRewards>().Owe(source: null, new RewardItem(RewardType.Cosmetic, 1) { TaskId = sceneId });
        MetaContainer.MetaGameController?.RunScenarioTask(Scene(sceneId));
    }

    /// <summary>Shows the prize on the map without giving it, until the player taps the button that leads back.</summary>
    public static void Preview(int sceneId, string? text, Action onReturn)
    {
        var previews = MetaContainer.PreviewFeatureModel!;
        previews.SetPreview(PreviewFeatureConfigurationData.WithReturn(Scene(sceneId), text, () =>
        {
            previews.EndPreview();
            onReturn();
        }));
    }

    public static TaskModel Scene(int id) => Run.Current.Get<StoryBook>().Scene(id)!;

    /// <summary>Waits until no dialog or scene is open, and gives the prize then.</summary>
    protected override void Frame()
    {
        if (MetaContainer.MetaStateModel.IsMapFree && isDue()) give();
    }
}
