using Wemble.Map;
using Wemble.Meta;

namespace Wemble.Tests.Map;

public sealed class KilledUpdateTests : InFolder
{
    /// <summary>Closes the game while the map is built. Each start builds one frame longer than the last.</summary>
    [Fact]
    public void UpdateThatIsKilledInAnyFrameIsRepeatedAndLosesNoTask()
    {
        const int openTask = 4;
        Play(run =>
        {
            StoryRehearsal.StartAt(StoryRehearsal.TaskAt(1, openTask)!.Id);
            run.Get<Prefs>().FlushNow();
        });
        bool isBuilt = false;
        for (int frames = 1; !isBuilt; frames++) Play(run =>
        {
            var (map, story) = (MapServices.Current, run.Get<MetaDataRepository>());
            Assert.False(ScenarioPrefs.MetaV2NormalUser);
            Assert.Equal(openTask - 1, story.FindDayModel(1)!.Tasks.Count(story.IsTaskFinished));
            run.Root.Make("town", root =>
            {
                map.Stage.Open(root, null);
                root.Add(new MapInitializationStarter());
            });
            for (int i = 0; i < frames; i++) run.Step();
            Assert.Null(map.Initializer.Failure);
            isBuilt = map.Initializer.IsInitialized;
        });
    }
}
