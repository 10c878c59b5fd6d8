using Wemble.Inventory;
using Wemble.Ui;

namespace Wemble.Meta;

/// <summary>
/// Plays the scenes that put won decorations into the town. If the game was closed before such a scene had begun, it plays in the next
/// visit to the map, after the day's story.
/// </summary>
sealed class OwedScenes : Component
{
    ScenarioPlayer player = null!;

    OwedRewards OwedRewards => Run.Get<OwedRewards>();

    protected override void Enabled()
    {
        player = MetaContainer.ScenarioPlayer!;
        player.Begun += RemoveFromOwedRewards;
        Run.Get<Story>().PlayTask = Play;
        Run.Get<Story>().FindTask = Run.Get<MetaDataRepository>().FindTask;
    }

    protected override void Disabled()
    {
        player.Begun -= RemoveFromOwedRewards;
        Run.Get<Story>().PlayTask = null;
    }

    /// <summary>Once its scene has begun, the decoration isn't owed any more: the scene itself continues after a restart.</summary>
    void RemoveFromOwedRewards(TaskModel task) => OwedRewards.RemoveCosmetic(task.Id);

    void Play(IStoryTask prize) => Play(prize.Id);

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
