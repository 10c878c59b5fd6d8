using Wemble.Map;
using Wemble.Ui;

namespace Wemble.Meta;

/// <summary>
/// What a scene uses besides the town: the dialogue, the close-ups, the black screen and the music. It also locks the map, so that the
/// player can't disturb the scene.
/// </summary>
public sealed class SceneScenery : Component
{
    public required DialogController Dialogue { get; init; }
    public required TaskCutSceneController CloseUp { get; init; }

    public DayController BlackScreen => MetaContainer.MetaGameController!.DayController;

    protected override void Created() => MetaContainer.Scenery = this;

    protected override void Destroyed() => LoadPictures([]);

    /// <summary>
    /// Loads the pictures of a scene before it begins, so that no step has to wait for them: the dialogue, the close-ups, and everything
    /// that appears on the map. The pictures of the previous scene are no longer kept in memory.
    /// </summary>
    /// <param name="steps">The steps of the scene. Empty after the scene: then no pictures are kept.</param>
    /// <returns>Ends when the pictures are loaded.</returns>
    public Task LoadPictures(List<Step> steps)
    {
        bool isPlayerWatching = Run.Setup.RealTime;  // false in simulated games, which need no pictures
        if (!isPlayerWatching) return Task.CompletedTask;
        var pictures = Run.Get<Pictures>();
        if (steps.Count == 0) return pictures.KeepLoaded([], []);

        // Pictures are stored in groups. The dialogue has one, each character who speaks has one, and the icons of the looks that the
        // player can choose are in "town-small".
        var speakingCharacters = steps.FindAll(step => step.HasMapDialog)
            .SelectMany(step => new[]
            {
                step.LeftDialogueCharacter, step.RightDialogueCharacter, step.DialogLeftExtera, step.DialogRightExtera,
            })
            .Distinct();
        var puppets = speakingCharacters.Select(character => TaskEditorParameter.Current.Of(character)?.CharImage).OfType<string>();
        List<string> groups = [.. puppets.Select(puppet => $"people/{puppet}"), "dialogue"];
        bool hasChoice = steps.Exists(step => step.ElementDynamicConfig != null);
        if (hasChoice) groups.Add("town-small");

        var closeUps = steps.FindAll(step => step.hasCutSceneImage && pictures.Has(step.cutSceneImage))
            .Select(step => pictures.Of(step.cutSceneImage));
        var picturesOfScene = groups.SelectMany(pictures.InGroup)
            .Concat(closeUps)
            .Concat(PicturesOfChangedElements(steps))
            .Concat(Bursts.PicturesOf(Run, MapBursts.Restored));  // the sparkles around restored elements

        // The town's pictures are kept in small size, so that the camera never comes to an empty place. Their sharp versions are read
        // later.
        var loading = pictures.KeepLoaded([.. picturesOfScene], inSmallSize: PicturesOfTown());
        Run.Watch(loading, "reading a scene's pictures");
        return loading;
    }

    /// <summary>Returns the pictures of the puppets and effects in all variants of the elements that the steps change.</summary>
    IEnumerable<Picture> PicturesOfChangedElements(List<Step> steps)
    {
        var repository = MapServices.Current.Config<VariationRepository>();
        var elements = steps.SelectMany(step => step.Elements).Distinct().Where(repository.Contains);
        var variants = elements.SelectMany(element => repository.GetConfigFromFeatureRepository(element).variationElements);
        return variants.Select(LookOf).OfType<SceneryLook>().SelectMany(look => look.PuppetAndEffectPictures(Run));
    }

    /// <summary>Returns the pictures of all visible characters, and the ground pictures of all visible areas.</summary>
    IEnumerable<Picture> PicturesOfTown()
    {
        var map = MapServices.Current;
        var repository = map.Config<VariationRepository>();
        return map.World.All
            .Where(entity => map.World.Find<VisibilityComponent>(entity) is { IsVisible: true } && repository.Contains(entity.Name))
            .Select(entity => CurrentLookOf(entity.Name))
            .OfType<SceneryLook>()
            .SelectMany(look => look.IsPerson
                ? look.PuppetAndEffectPictures(Run)
                : look.Ground.Select(ground => Run.Get<Pictures>().Of(ground.Picture)));  // empty if the element isn't an area

        SceneryLook? CurrentLookOf(string element)
        {
            int index = map.Variation.GetCurrentVariationIndex(element);
            return LookOf(repository.GetConfigFromFeatureRepository(element).Find(index));
        }
    }

    static SceneryLook? LookOf(VariationElementConfig? variant) =>
        MapScenery.Current.Looks.GetValueOrDefault(variant?.sceneObjectKey ?? "");

    /// <summary>Mutes the music for some seconds. If it is already muted, the new time replaces the old one.</summary>
    public void MuteMusic(float seconds)
    {
        PlindoMusic.SetVolumeMeta(0);
        Object.StopMotion(this);
        Object.Later(seconds, () => PlindoMusic.SetVolumeMeta(1)).Named(this);
    }

    /// <summary>Hides the counters and buttons. The player can't move the camera, touch elements or use the back key any more.</summary>
    public static void LockMap()
    {
        MetaContainer.MetaHudPanel?.Hide();
        MetaContainer.MapCameraController!.KillTween();
        MetaContainer.MapCameraController.IncreaseBlockUserCanMoveCamera();
        MapServices.Current.Selection.LockSelection();
        MainContainer.PopupManager.IncreaseBackLocker();
    }

    /// <summary>Shows the counters and buttons again. The player can use the map again, too.</summary>
    public static void UnlockMap()
    {
        MainContainer.PopupManager.DecreaseBackLocker();
        MapServices.Current.Selection.UnLockSelection();
        MetaContainer.MapCameraController!.DecreaseBlockUserCanMoverCamera();
        MetaContainer.MetaHudPanel?.ShowHUDWithAnimation();
    }
}
