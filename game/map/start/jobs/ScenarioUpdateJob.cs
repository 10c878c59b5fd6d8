using Wemble.Meta;

namespace Wemble.Map;

/// <summary>Updates the player's map after a small change of the story.</summary>
sealed class ScenarioUpdateJob : IMapInitializationJob
{
    readonly MapServices map = MapServices.Current;
    readonly MetaDataRepository story = Run.Current.Get<MetaDataRepository>();

    /// <summary>
    /// Resets the elements that an update of the game has changed. Then replays the finished tasks, so that these elements get back the
    /// state that the player has reached.
    /// </summary>
    public void StartJob()
    {
        HashSet<string> changedElements =
            [.. map.Config<ChangeLogRepository>().GetScenarioUpdateChangeLog().SelectMany(entry => entry.updatedEntitiesConfig)];
        if (changedElements.Count == 0) return;

        List<TaskModel> tasks = [.. story.GetAvailableDayDataList().SelectMany(day => day.Tasks)];
        var prizesFromStory = tasks
            .SelectMany(task => task.AllSteps)
            .SelectMany(step => step.ClaimInfos)
            .Select(prize => prize.MapElementConfig)
            .ToHashSet();
        foreach (string element in changedElements)
        {
            // Prizes that the player has won outside the story aren't reset, because the replay below wouldn't bring them back.
            var entity = map.World[element];
            bool isClaimed = map.World.Find<ClaimComponent>(entity) is { claimedVariationIndexes.Count: > 0 };
            bool isPrizeFromOutside = isClaimed && !prizesFromStory.Contains(element);
            if (!isPrizeFromOutside) Reset(entity);
        }

        // A task that names one element of a group changes the variants of the whole group, so the replay includes the groups.
        var groups = map.Config<InterdependentConfigsRepository>();
        var replay = new StepReplay(changedElements.SelectMany(groups.GroupOf).ToHashSet());
        foreach (var task in tasks)
        {
            bool isFirstPartFinished = task.IsTwoStepTask && story.GetTwoStepTaskProgress(task) == 1;
            if (story.IsTaskFinished(task)) replay.Play(task.AllSteps);
            else if (isFirstPartFinished) replay.Play(task.TaskStep);  // only the first part
        }
    }

    /// <summary>Gives the element the state that it has for a new player.</summary>
    void Reset(Entity entity)
    {
        map.Animation.SetAnimationToDefault(entity.Name);
        map.World.GetAndMarkChanged<VariationComponent>(entity).index = 1;  // the first variant
        map.World.Find<ClaimComponent>(entity)?.claimedVariationIndexes = [];

        var movement = map.World.Find<MovementComponent>(entity);
        if (movement != null)
        {
            movement.CurrentPos = null;
            movement.EndPos = null;
            movement.Speed = 0;
        }

        var rotation = map.World.Find<RotationComponent>(entity);
        if (rotation != null)
        {
            rotation.CurrentAxis = null;
            rotation.EndAxis = null;
            rotation.Omega = 0;
        }

        map.Visibility.SetVisibleState(entity.Name, map.Config<DefaultVisibilityRepository>().IsVisibleByDefault(entity.Name));
    }
}
