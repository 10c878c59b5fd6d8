using Wemble.Meta;

namespace Wemble.Map;

/// <summary>A soft update: the elements that the change log names begin anew and live through the played tasks again.</summary>
sealed class ScenarioUpdateJob : IMapInitializationJob
{
    readonly MapServices map = MapServices.Current;
    readonly MetaDataRepository story = Run.Current.Get<MetaDataRepository>();

    public void StartJob()
    {
        HashSet<string> named = [.. map.Config<ChangeLogRepository>().GetScenarioUpdateChangeLog().SelectMany(entry => entry.updatedEntitiesConfig)];
        if (named.Count == 0) return;
        List<TaskModel> tasks = [.. story.GetAvailableDayDataList().SelectMany(day => day.Tasks)];
        var given = tasks.SelectMany(task => task.AllSteps).SelectMany(step => step.ClaimInfos).Select(claim => claim.MapElementConfig).ToHashSet();
        foreach (string element in named) Reset(map.World[element], isGivenByStory: given.Contains(element));
        // The story names one of a group, and all of it changes.
        var groups = map.Config<InterdependentConfigsRepository>();
        var replay = new StepReplay(named.SelectMany(groups.GroupOf).ToHashSet());
        foreach (var task in tasks)
            if (story.IsTaskFinished(task)) replay.Play(task.AllSteps);
            else if (task.IsTwoStepTask && story.GetTwoStepTaskProgress(task) == 1) replay.Play(task.TaskStep);
    }

    void Reset(Entity entity, bool isGivenByStory)
    {
        // No replay would bring a prize back that was won elsewhere.
        if (!isGivenByStory && map.World.Find<ClaimComponent>(entity) is { claimedVariationIndexes.Count: > 0 }) return;
        map.Animation.SetAnimationToDefault(entity.Name);
        map.World.Change<VariationComponent>(entity).index = 1;
        map.World.Find<ClaimComponent>(entity)?.claimedVariationIndexes = [];
        if (map.World.Find<MovementComponent>(entity) is { } move) (move.CurrentPos, move.EndPos, move.Speed) = (null, null, 0);
        if (map.World.Find<RotationComponent>(entity) is { } turn) (turn.CurrentAxis, turn.EndAxis, turn.Omega) = (null, null, 0);
        map.Visibility.SetVisibleState(entity.Name, map.Config<DefaultVisibilityRepository>().IsVisibleAtFirst(entity.Name));
    }
}
