using Wemble.Foundation;
using Wemble.Host;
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
        foreach (string element in named) Reset(map.World[element]);
        var replay = new StepReplay(named);
        foreach (var task in story.GetAvailableDayDataList().SelectMany(day => day.Tasks))
            if (story.IsTaskFinished(task)) replay.Play(task.AllSteps);
            else if (task.IsTwoStepTask && story.GetTwoStepTaskProgress(task) == 1) replay.Play(task.TaskStep);
    }

    void Reset(Entity entity)
    {
        map.Animation.SetAnimationToDefault(entity.Name);
        map.World.Change<VariationComponent>(entity).index = 1;
        map.World.Find<ClaimComponent>(entity)?.claimedVariationIndexes = [];
        if (map.World.Find<MovementComponent>(entity) is { } move) (move.CurrentPos, move.EndPos, move.Speed) = (null, null, 0);
        if (map.World.Find<RotationComponent>(entity) is { } turn) (turn.CurrentAxis, turn.EndAxis, turn.Omega) = (null, null, 0);
        map.Visibility.SetVisibleState(entity.Name, map.Config<DefaultVisibilityRepository>().IsVisibleAtFirst(entity.Name));
    }
}
