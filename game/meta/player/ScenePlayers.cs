namespace Wemble.Meta;

/// <summary>All that plays scenes on the map, as one piece of the map's scene.</summary>
static class ScenePlayers
{
    public static ScenarioPlayer AddTo(SceneObject root, Camera lens)
    {
        var scenes = new SceneObject("scenes", root);
        MetaContainer.PreviewFeatureModel = new();
        scenes.Add(new SceneScenery { Panel = DialogController.InFrontOf(lens), CloseUp = TaskCutSceneController.InFrontOf(lens) });
        var player = scenes.Add(new ScenarioPlayer());
        scenes.Add(new OwedScenes());
        scenes.Add(new MapElementsTutorialController());
        scenes.Add(new TaskRunLogic());
        scenes.Add(new PreviewFeatureBehaviour(lens));
        scenes.Add(new StartupTaskSchedulerLogic());
        scenes.Add(new WonderingAnimationHandler());
        scenes.Add(new Strollers());
        return player;
    }
}

public static partial class MetaContainer
{
    public static SceneScenery? Scenery { get => Shared<Map>.Get<SceneScenery>(); set => Shared<Map>.Put(value); }
    public static ScenarioPlayer? ScenarioPlayer { get => Shared<Map>.Get<ScenarioPlayer>(); set => Shared<Map>.Put(value); }
    public static TaskRunLogic? TaskRunLogic { get => Shared<Map>.Get<TaskRunLogic>(); set => Shared<Map>.Put(value); }
    public static PreviewFeatureModel? PreviewFeatureModel { get => Shared<Map>.Get<PreviewFeatureModel>(); set => Shared<Map>.Put(value); }

    public static WonderingAnimationHandler? WonderingAnimationHandler
    {
        get => Shared<Map>.Get<WonderingAnimationHandler>();
        set => Shared<Map>.Put(value);
    }

    public static MapElementsTutorialController? MapElementsTutorialController
    {
        get => Shared<Map>.Get<MapElementsTutorialController>();
        set => Shared<Map>.Put(value);
    }
}
