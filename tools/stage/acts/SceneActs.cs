using Wemble.Map;
using Wemble.Meta;
using Wemble.Ui;

namespace Wemble.Stage;

/// <summary>Acts for the story's dialogues, and for previews, which show the player a prize in the town.</summary>
static class SceneActs
{
    /// <summary>The key of a translated text that serves as dialogue.</summary>
    const string SampleTerm = "Meta/Popup/Setting/Profile/NameError2";

    /// <summary>The ID of a task that belongs to no day of the story.</summary>
    const int SampleTaskId = 29999;

    /// <summary>
    /// A line of dialogue. <c>--who Daei,Zozo,Cat,Dog</c>: the speaker, the character opposite, the one beside the speaker, and the one
    /// beside the character opposite. <c>--term KEY</c>: the text. <c>--picture close-boots</c>: a picture above the text.
    /// <c>--name NAME</c>: the name of the player and of the cat.
    /// </summary>
    [Act("panel", OpensDialog = false)]
    static void Panel(Run run, Options options)
    {
        Screening.OpenMapBeforeTask(run, TaskStates.FirstPaidTask);
        string name = options.Text("name", "");
        if (name != "")
        {
            TournamentPref.Username = name;
            CatProfilePrefs.SetCatName(name);
        }
        CharactersEnum[] characters = [.. options.Text("who", "Daei,Zozo").Split(',').Select(Enum.Parse<CharactersEnum>)];
        var step = DialogueStep(characters, options.Text("term", SampleTerm));
        string picture = options.Text("picture", "");
        bool hasPicture = picture != "";
        step.cutSceneImage = picture;
        step.hasCutSceneImage = hasPicture;
        step.hasCutSceneFadeIn = hasPicture;
        step.hasCutSceneZoomIn = hasPicture;
        Play(step);
    }

    /// <summary>
    /// The scene that takes the most time to draw: four characters in the dialogue panel, while the camera moves across the town.
    /// </summary>
    [Act("crowded-scene", OpensDialog = false)]
    static void Crowded(Run run)
    {
        Screening.OpenMapBeforeTask(run, StoryRehearsal.TheEnd);
        PlayCrowdedScene();
    }

    public static void PlayCrowdedScene()
    {
        var step = DialogueStep([CharactersEnum.Daei, CharactersEnum.Zozo, CharactersEnum.NaneBozorg, CharactersEnum.Mashalah], SampleTerm);
        step.HasCameraMove = true;
        step.CameraMoveHasAnimation = true;
        step.CameraMoveDuration = 8;
        step.HasStartPos = true;
        step.CameraStartPos = MapSpace.CameraOver(MapSpace.ToWorld(13, 0));
        step.CameraEndPos = MapSpace.CameraOver(MapSpace.ToWorld(-2, 3));
        step.HasCameraZoom = true;
        step.CameraEndSize = 4.4f;
        Play(step);
    }

    /// <summary>
    /// A preview of a robot in the town, with a button to return. <c>--tick</c>: in place of this button, there is one to accept the robot
    /// and one to leave.
    /// </summary>
    [Act("preview", OpensDialog = false)]
    static void Preview(Run run, Options options)
    {
        Screening.OpenMapBeforeTask(run, TaskStates.FirstPaidTask);
        var previews = MetaContainer.PreviewFeatureModel!;
        if (!options.Has("tick"))
        {
            string title = LocalizationTerms.Story.Preview.Show;
            previews.SetPreview(PreviewFeatureConfigurationData.WithReturn(ShowRobotTask(), title, previews.EndPreview));
            return;
        }
        previews.SetPreview(PreviewFeatureConfigurationData.WithTickAndExit(ShowRobotTask(), previews.EndPreview, previews.EndPreview) with
        {
            ConditionToShowTickButton = () => previews.HasPlayed,
            TopLeftPanel = () => Kit.Counter("coin", () => MainContainer.MetaInventory.CurrentCoin),
        });
    }

    /// <summary>The speech bubble that offers a preview.</summary>
    [Act("preview-notice", OpensDialog = false)]
    static void Notice(Run run)
    {
        Screening.OpenMapBeforeTask(run, TaskStates.FirstPaidTask);
        Canvas.InFrontOf(MetaContainer.MapCameraController!.SecondCamera, layer: 2300)
            .Open(new PreviewNoticeDialogue(LocalizationTerms.Story.KeepName, LocalizationTerms.Story.Preview.Show, ShowRobotTask()));
    }

    /// <summary>A task that moves the camera to the robot and shows it.</summary>
    static TaskModel ShowRobotTask() => new()
    {
        TaskStep =
        [
            new()
            {
                HasCameraMove = true, CameraMoveHasAnimation = true, CameraMoveDuration = 1,
                CameraEndPos = MapSpace.CameraOver(MapSpace.ToWorld(3.2f, 8.2f)),
                HasCameraZoom = true, CameraEndSize = 4.4f, CharacterElementShowList = ["RobotGolAfarin"],
            },
        ],
    };

    static void Play(Step step)
    {
        MainContainer.PopupManager.RemoveAllDialogs();
        MetaContainer.ScenarioPlayer!.Play(new() { Id = SampleTaskId, TaskStep = [step] });
    }

    /// <param name="characters">
    /// One to four: the speaker on the right, the one on the left, then a second one on the right and on the left.
    /// </param>
    static Step DialogueStep(CharactersEnum[] characters, string term) => new()
    {
        HasMapDialog = true, DialogHasRightItem = true, DialogRightText = term, RightDialogueCharacter = characters[0],
        DialogHasLeftItem = characters.Length > 1, LeftDialogueCharacter = characters.ElementAtOrDefault(1),
        HasRightExtera = characters.Length > 2, DialogRightExtera = characters.ElementAtOrDefault(2),
        HasLeftExtera = characters.Length > 3, DialogLeftExtera = characters.ElementAtOrDefault(3),
    };
}
