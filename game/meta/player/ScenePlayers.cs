namespace Wemble.Meta;

/// <summary>Adds everything to the map's scene that plays the story, previews and strolls.</summary>
static class ScenePlayers
{
    public static ScenarioPlayer AddTo(SceneObject root, Camera camera)
    {
        var scenes = new SceneObject("scenes", root);
        MetaContainer.PreviewFeatureModel = new();  // the components below share it
        scenes.Add(new SceneScenery { Dialogue = DialogController.InFrontOf(camera), CloseUp = TaskCutSceneController.InFrontOf(camera) });
        var player = scenes.Add(new ScenarioPlayer());
        scenes.Add(new OwedScenes());  // plays the scenes of won cosmetics that the player hasn't seen yet
        scenes.Add(new MapElementsTutorialController());
        scenes.Add(new TaskRunLogic());
        scenes.Add(new PreviewFeatureBehaviour(camera));
        scenes.Add(new StartupTaskSchedulerLogic());
        scenes.Add(new WonderingAnimationHandler());  // puts animals and robots in other places with each visit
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
