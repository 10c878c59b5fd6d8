using Wemble.Inventory;
using Wemble.Ui;

namespace Wemble.Meta;

/// <summary>
/// A prize for the town comes with a scene that puts it there. One that the last game still owed plays after the day's story.
/// </summary>
sealed class OwedScenes : Component
{
    ScenarioPlayer player = null!;

    OwedRewards Ledger => Run.Get<OwedRewards>();

    protected override void Enabled()
    {
        player = MetaContainer.ScenarioPlayer!;
        player.Begun += CrossOff;
        Run.Get<Story>().PlayTask = Play;
        Run.Get<Story>().FindTask = Run.Get<MetaDataRepository>().FindTask;
    }

    protected override void Disabled()
    {
        player.Begun -= CrossOff;
        Run.Get<Story>().PlayTask = null;
    }

    void CrossOff(TaskModel task) => Ledger.CrossOffCosmetic(task.Id);

    void Play(IStoryTask prize) => Play(prize.Id);

    void Play(int taskId)
    {
        if (Run.Get<MetaDataRepository>().FindTask(taskId) is { } task && !player.Has(taskId)) player.Play(task);
    }

    protected override void Started() => Begin(PlayLeftOvers());

    /// <summary>When the day's story is decided: what that plays comes first.</summary>
    IEnumerator<Wait> PlayLeftOvers()
    {
        yield return Wait.Frame;
        while (MetaContainer.MetaStateModel.ShouldScenarioPlayTask) yield return Wait.Frame;
        foreach (int taskId in Ledger.OwedCosmetics.ToArray()) Play(taskId);
    }
}
