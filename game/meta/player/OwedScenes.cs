using Wemble.Inventory;
using Wemble.Ui;

namespace Wemble.Meta;

/// <summary>
/// Plays the scenes that put won cosmetics into the town. If the game was closed before such a scene had begun, it plays in the next visit
/// to the map, after the day's story.
/// </summary>
sealed class OwedScenes : Component
{
    ScenarioPlayer player = null!;

    OwedRewards OwedRewards => Run.Get<OwedRewards>();

    /// <summary>
    /// For each won cosmetic, the player is owed a scene that puts the cosmetic into the town. While the map is open, reward dialogs can
    /// play this scene at once.
    /// </summary>
    protected override void Enabled()
    {
        player = MetaContainer.ScenarioPlayer!;
        player.Begun += RemoveFromOwedScenes;

        // The reward dialogs find the cosmetic's scene with FindTask, and play the scene with PlayTask.
        Run.Get<Story>().PlayTask = task => Play(task.Id);
        Run.Get<Story>().FindTask = Run.Get<MetaDataRepository>().FindTask;
    }

    protected override void Disabled()
    {
        player.Begun -= RemoveFromOwedScenes;
        Run.Get<Story>().PlayTask = null;  // FindTask stays, because it also works while the map is closed
    }

    /// <summary>
    /// If the scene shows a won cosmetic, the cosmetic isn't owed any more, because the scene continues after a restart even if the game is
    /// closed now.
    /// </summary>
    void RemoveFromOwedScenes(TaskModel scene) => OwedRewards.RemoveCosmetic(scene.Id);

    void Play(int taskId)
    {
        var task = Run.Get<MetaDataRepository>().FindTask(taskId);
        if (task != null && !player.IsRequested(taskId)) player.Play(task);
    }

    protected override void Started() => Begin(PlayOwedScenes());

    IEnumerator<Wait> PlayOwedScenes()
    {
        yield return Wait.Frame;  // MetaGameController sets IsStoryStarting in the first frame

        // The day's story comes first.
        while (MetaContainer.MetaStateModel.IsStoryStarting) yield return Wait.Frame;
        foreach (int taskId in OwedRewards.OwedCosmetics.ToArray()) Play(taskId);
    }
}
