using Wemble.Map;
using Wemble.Meta;
using Wemble.Ui;

namespace Wemble.Stage;

/// <summary>The story's panel with anybody in it, and the previews.</summary>
static class SceneActs
{
    const int OfNoDay = 29999;

    /// <summary><c>--who Daei,Zozo,Cat,Dog</c>: the speaker, who is opposite, beside the first, beside that one. <c>--term KEY --picture close-boots --name NAME</c></summary>
    [Act("panel", OpensDialog = false)]
    static void Panel(Run run, Options options)
    {
        Screening.BringTownTo(run, StoryRehearsal.FirstTask);
        if (options.Text("name", "") is { Length: > 0 } name) CatProfilePrefs.SetCatName(TournamentPref.Username = name);
        var step = Line([.. options.Text("who", "Daei,Zozo").Split(',').Select(Enum.Parse<CharactersEnum>)], options.Text("term", "Meta/Popup/Setting/Profile/NameError2"));
        step.cutSceneImage = options.Text("picture", "");
        step.hasCutSceneImage = step.hasCutSceneFadeIn = step.hasCutSceneZoomIn = step.cutSceneImage != "";
        Play(step);
    }

    /// <summary>The most that a scene asks of a frame: four figures in the panel, and behind them a camera that glides across the town.</summary>
    [Act("crowded-scene", OpensDialog = false)]
    static void Crowded(Run run)
    {
        Screening.BringTownTo(run, StoryRehearsal.TheEnd);
        PlayCrowdedScene();
    }

    public static void PlayCrowdedScene()
    {
        var step = Line([CharactersEnum.Daei, CharactersEnum.Zozo, CharactersEnum.NaneBozorg, CharactersEnum.Mashalah], "Meta/Popup/Setting/Profile/NameError2");
        step.HasCameraMove = step.CameraMoveHasAnimation = step.HasStartPos = step.HasCameraZoom = true;
        (step.CameraStartPos, step.CameraEndPos) = (MapSpace.CameraOver(MapSpace.ToWorld(13, 0)), MapSpace.CameraOver(MapSpace.ToWorld(-2, 3)));
        (step.CameraMoveDuration, step.CameraEndSize) = (8, 4.4f);
        Play(step);
    }

    /// <summary><c>--tick</c>: with tick and exit.</summary>
    [Act("preview", OpensDialog = false)]
    static void Preview(Run run, Options options)
    {
        Screening.BringTownTo(run, StoryRehearsal.FirstTask);
        var previews = MetaContainer.PreviewFeatureModel!;
        previews.SetPreview(!options.Has("tick") ? PreviewFeatureConfigurationData.WithReturn(Robot(), LocalizationTerms.Story.Preview.Show, previews.EndPreview)
            : PreviewFeatureConfigurationData.WithTickAndExit(Robot(), previews.EndPreview, previews.EndPreview) with
            {
                ConditionToShowTickButton = () => previews.HasPlayed,
                TopLeftPanel = () => Kit.Counter("coin", () => MainContainer.MetaInventory.CurrentCoin),
            });
    }

    [Act("preview-notice", OpensDialog = false)]
    static void Notice(Run run)
    {
        Screening.BringTownTo(run, StoryRehearsal.FirstTask);
        Canvas.InFrontOf(MetaContainer.MapCameraController!.SecondCamera, layer: 2300)
            .Open(new PreviewNoticeDialogue(LocalizationTerms.Story.KeepName, LocalizationTerms.Story.Preview.Show, Robot()));
    }

    static TaskModel Robot() => new()
    {
        TaskStep =
        [
            new()
            {
                HasCameraMove = true, CameraMoveHasAnimation = true, CameraMoveDuration = 1, CameraEndPos = MapSpace.CameraOver(MapSpace.ToWorld(3.2f, 8.2f)),
                HasCameraZoom = true, CameraEndSize = 4.4f, CharacterElementShowList = ["RobotGolAfarin"],
            },
        ],
    };

    static void Play(Step step)
    {
        MainContainer.PopupManager.RemoveAllDialogs();
        MetaContainer.ScenarioPlayer!.Play(new() { Id = OfNoDay, TaskStep = [step] });
    }

    static Step Line(CharactersEnum[] who, string term) => new()
    {
        HasMapDialog = true, DialogHasRightItem = true, DialogRightText = term, RightDialogueCharacter = who[0],
        DialogHasLeftItem = who.Length > 1, LeftDialogueCharacter = who.ElementAtOrDefault(1),
        HasRightExtera = who.Length > 2, DialogRightExtera = who.ElementAtOrDefault(2),
        HasLeftExtera = who.Length > 3, DialogLeftExtera = who.ElementAtOrDefault(3),
    };
}
