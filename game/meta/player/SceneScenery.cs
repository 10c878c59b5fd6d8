using Wemble.Map;
using Wemble.Ui;

namespace Wemble.Meta;

/// <summary>
/// What a scene has beside the town: the panel, the close-up, the dark, the music, and the map taken out of the player's hands.
/// </summary>
public sealed class SceneScenery : Component
{
    public required DialogController Panel { get; init; }
    public required TaskCutSceneController CloseUp { get; init; }

    public DayController Dark => MetaContainer.MetaGameController!.DayController;

    protected override void Created() => MetaContainer.Scenery = this;

    protected override void Destroyed() => ReadAhead([]);

    /// <summary>
    /// The panel, the close-ups, everybody who appears and what bursts, so that no step waits for a picture. Those of the scene before may
    /// go.
    /// </summary>
    /// <returns>A simulated game draws only when it is asked to, and doesn't wait.</returns>
    public Task ReadAhead(List<Step> steps)
    {
        if (!Run.Setup.RealTime) return Task.CompletedTask;
        var pictures = Run.Get<Pictures>();
        if (steps.Count == 0) return pictures.KeepReady([], []);
        var people = steps.FindAll(step => step.HasMapDialog)
            .SelectMany(step => new[] { step.LeftDialogueCharacter, step.RightDialogueCharacter, step.DialogLeftExtera, step.DialogRightExtera })
            .Distinct().Select(person => TaskEditorParameter.Current.Of(person)?.CharImage).OfType<string>();
        var groups = people.Select(puppet => $"people/{puppet}").Append("dialogue").Concat(steps.Exists(step => step.ElementDynamicConfig != null) ? ["town-small"] : []);
        var closeUps = steps.FindAll(step => step.hasCutSceneImage && pictures.Has(step.cutSceneImage)).Select(step => pictures.Of(step.cutSceneImage));
        var reading = pictures.KeepReady([.. groups.SelectMany(pictures.InGroup), .. closeUps, .. PicturesOnTheMap(steps)], PicturesOfTheTown());
        Run.Watch(reading, "reading a scene's pictures");
        return reading;
    }

    IEnumerable<Picture> PicturesOnTheMap(List<Step> steps)
    {
        var variants = MapServices.Current.Config<VariationRepository>();
        return steps.SelectMany(step => step.Elements).Distinct().Where(variants.Contains)
            .SelectMany(element => variants.GetConfigFromFeatureRepository(element).variationElements).Select(LookOf).OfType<SceneryLook>()
            .SelectMany(look => look.LatePictures(Run)).Concat(Bursts.PicturesOf(Run, MapBursts.Restored));
    }

    /// <summary>Ground that nobody has seen for a while, and neighbours at home: the camera may pass any of them.</summary>
    IEnumerable<Picture> PicturesOfTheTown()
    {
        var map = MapServices.Current;
        var variants = map.Config<VariationRepository>();
        return map.World.All.Where(entity => map.World.Find<VisibilityComponent>(entity) is { IsVisible: true } && variants.Contains(entity.Name))
            .Select(entity => LookOf(variants.GetConfigFromFeatureRepository(entity.Name).Find(map.Variation.GetCurrentVariationIndex(entity.Name)))).OfType<SceneryLook>()
            .SelectMany(look => look.IsPerson ? look.LatePictures(Run) : look.Ground.Select(flat => Run.Get<Pictures>().Of(flat.Picture)));
    }

    static SceneryLook? LookOf(VariationElementConfig? variant) => MapScenery.Current.Looks.GetValueOrDefault(variant?.sceneObjectKey ?? "");

    /// <summary>Lowers the music for so long. The last one who asks says when it is back.</summary>
    public void Hush(float seconds)
    {
        PlindoMusic.SetVolumeMeta(0);
        Object.StopMotion(this);
        Object.Later(seconds, () => PlindoMusic.SetVolumeMeta(1)).Named(this);
    }

    /// <summary>No counters, no dragging, no holding, no Escape.</summary>
    public static void TakeMap()
    {
        MetaContainer.MetaHudPanel?.Hide();
        MetaContainer.MapCameraController!.KillTween();
        MetaContainer.MapCameraController.IncreaseBlockUserCanMoveCamera();
        MapServices.Current.Selection.LockSelection();
        MainContainer.PopupManager.IncreaseBackLocker();
    }

    public static void GiveMapBack()
    {
        MainContainer.PopupManager.DecreaseBackLocker();
        MapServices.Current.Selection.UnLockSelection();
        MetaContainer.MapCameraController!.DecreaseBlockUserCanMoverCamera();
        MetaContainer.MetaHudPanel?.ShowHUDWithAnimation();
    }
}
