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
        ResetElements(changedElements, tasks);
        ReplayFinishedTasks(tasks, WithTheirGroups(changedElements));
    }

    /// <summary>
    /// Gives the elements the state that they have for a new player. Prizes that the player has won outside the story keep their state,
    /// because no task of the story would bring them back.
    /// </summary>
    void ResetElements(HashSet<string> elements, List<TaskModel> tasks)
    {
        var prizesFromStory = tasks
            .SelectMany(task => task.AllSteps)
            .SelectMany(step => step.ClaimInfos)
            .Select(prize => prize.MapElementConfig)
            .ToHashSet();
        foreach (string element in elements)
        {
            var entity = map.World[element];
            bool isClaimed = map.World.Find<ClaimComponent>(entity) is { claimedVariationIndexes.Count: > 0 };
            bool isPrizeFromOutside = isClaimed && !prizesFromStory.Contains(element);
            if (!isPrizeFromOutside) Reset(entity);
        }
    }

    /// <summary>Adds all elements that change their look together with one of these elements.</summary>
    HashSet<string> WithTheirGroups(HashSet<string> elements)
    {
        var groups = map.Config<InterdependentConfigsRepository>();
        return elements.SelectMany(groups.GroupOf).ToHashSet();
    }

    /// <summary>Replays what the finished tasks do with these elements. All other elements stay as they are.</summary>
    void ReplayFinishedTasks(List<TaskModel> tasks, HashSet<string> elements)
    {
        var replay = new StepReplay(replayedElements: elements);
        foreach (var task in tasks)
        {
            if (story.IsTaskFinished(task)) replay.Play(task.AllSteps);
            else if (story.IsFirstPartFinished(task)) replay.Play(task.TaskStep);  // only the first part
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
