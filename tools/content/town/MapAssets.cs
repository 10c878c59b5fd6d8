using System.Numerics;

namespace Wemble.ContentBuilder;

/// <summary>The tables of the map's features, each under the key that the game loads it by. Days and versions are the story's.</summary>
sealed class MapAssets(MapElements map, PictureShelf shelf, MapIcons icons)
{
    // A walk goes a fortieth of its row in each step of a fiftieth of a second.
    const float RowForPace = .8f;

    // Turning only mirrors: it is over at once.
    const float TurnSpeed = 10_000;

    IEnumerable<MapElement> Picked => map.All.Where(e => e.IsPicked);
    IEnumerable<MapElement> Moving => map.All.Where(e => e.Pace > 0);
    IEnumerable<MapElement> Puppets => map.All.Where(e => e.Looks[0].Kind == LookKind.Puppet);
    IEnumerable<KeyValuePair<string, int>> Signposts => map.Plans.SelectMany(plan => plan.Signposts);

    IEnumerable<string> Names(Func<MapElement, bool> which) => map.All.Where(which).Select(e => e.Name);

    public Dictionary<string, object> All() => new()
    {
        ["map_element_repository"] = new { collection = Names(_ => true) },
        ["map_feature_repository_database"] = new
        {
            databaseConfig = Names(e => e.IsStored).Select(name => new { mapElementConfig = name, prefKey = $"Map_V2_{name}" }),  // SAVE:
        },
        ["map_feature_repository_activation"] = new { configs = map.All.Select(e => new { mapElementConfig = e.Name, mapIds = MapsOf(e) }) },
        ["map_feature_repository_default_visibility"] = new
        {
            defaultVisibilityConfigs = map.All.Select(e => new { mapElementConfig = e.Name, isVisible = e.IsShown }),
        },
        ["map_feature_repository_variation"] = new
        {
            variationToMapElementMap = map.All.Select(e => new { mapElementConfig = e.Name, variationElements = Variants(e) }),
        },
        ["map_feature_repository_claim-repository"] = new
        {
            claimConfigs = map.All.Where(e => e.IsPrize).Select(e => new { mapElementConfig = e.Name, claimableVariations = Variants(e) }),
        },
        ["map_feature_repository_interdependent-entities"] = new
        {
            interdependentCollection = map.Plans.SelectMany(plan => plan.Picked).Select(map.Named).Where(group => group.Count > 1)
                .Select(group => new { interdependentConfigs = group.Select(e => e.Name) }),
        },
        ["map_feature_repository_strong_entity"] = new { strongEntityConfigs = StrongRows() },
        ["map_feature_repository_decomposition"] = new { decompositionConfigs = AreaRows() },
        ["map_feature_repository_movement"] = new
        {
            movementConfig = Moving.Select(e => new { mapElementConfig = e.Name, moveSpeed = e.Pace * RowForPace, home = MapSpace.ToWorld(e.Place) }),
        },
        ["map_feature_repository_rotation"] = new
        {
            rotationConfigs = Moving.Select(e => new { mapElementConfig = e.Name, rotateSpeed = TurnSpeed, home = Facing(e.Looks[0].Flip) }),
        },
        ["map_feature_repository_animation"] = new { animationConfigs = Puppets.Select(AnimationRow) },
        ["map_engine_feature_repository_skeleton"] = new { skeletonMapElementsCollection = Puppets.Select(e => e.Name) },
        ["map_engine_feature_repository_animation"] = new { mapElementsConfigs = Array.Empty<string>() },
        ["map_feature_repository_bubble_dialog"] = new { bubbleDialogConfig = Names(e => e.Speaks).Select(name => new { mapElementConfig = name }) },
        ["map_feature_repository_wondering_animation"] = new { wonderingAnimationConfigs = map.All.Where(e => e.Poses.Count > 0).Select(PoseRow) },
        ["map_feature_repository_selection"] = new
        {
            mapElementToSelectionConfigsPairs = Picked.Select(e => new { mapElementConfig = e.Name, SelectionConfig = Selection(e) }).ToList(),
        },
        ["map_feature_repository_spawn_animation"] = new
        {
            spawnAnimationConfig = Picked.Select(e => new { mapElementConfig = e.Name, duration = .14f, moveDistance = .12f }),
        },
        ["map_feature_repository_wiggle_animation"] = new
        {
            wiggleAnimationConfig = Picked.Select(e =>
                new { mapElementConfig = e.Name, scaleAnimationFactor = .06f, localMoveAnimationFactor = .08f, duration = .12f }),
        },
        ["map_feature_repository_spawn_effect"] = new
        {
            mapElementToSpawnEffectConfigs = Picked.Select(e => new { mapElementConfig = e.Name, spawnEffectConfig = new[] { Effect(e) } }),
        },
        ["engine_interactable_repository"] = new
        {
            interactableConfigs = Names(e => e.IsPointedAt).Union(Signposts.Select(s => s.Key)).Select(name => new { mapElementConfig = name }),
        },
        ["engine_interactable_map_switch_repository"] = new
        {
            mapSwitchInteractableConfig = Signposts.Select(s => new { mapElementConfig = s.Key, targetSwitchMapId = s.Value }),
        },
        ["engine_interactable_map_engine_arrow_repository"] = new { mapElementConfig = Names(e => e.IsPointedAt) },
        ["map_elements_tutorial_repository"] = new
        {
            tutorialsConfig = map.All.Where(e => e.IsPointedAt).Select(e => new { mapElementConfig = e.Name, size = SizeOf(e) * 1.4f }),
        },
        ["hide_in_map_switch_repository"] = new { mapElements = Names(e => e.IsGuest) },
        ["map_feature_repository_maps_camera_constraint"] = new { mapCameraConstraintConfigs = map.Plans.Select(Bounds) },
    };

    int[] MapsOf(MapElement e) => e.Looks[0].Kind == LookKind.Veil ? [.. map.Plans.Select(plan => plan.Map)] : [e.Map];

    static Vector3 Facing(bool isLeft) => isLeft ? MapSpace.FacingLeft : MapSpace.FacingRight;
    static IEnumerable<object> Variants(MapElement e) => e.Looks.Select((_, i) => Variant(e, i + 1));
    static object Variant(MapElement e, int index) => new { index, sceneObjectKey = MapScenery.KeyOf(e, index) };

    IEnumerable<object> StrongRows() => map.Plans.SelectMany(plan => plan.Weak).GroupBy(weak => weak.To).Select(weaks => new
    {
        strongEntity = weaks.Key,
        weakEntityElement = weaks.SelectMany(weak => map.Named(weak.Name),
            (weak, e) => new { weakEntity = e.Name, strongEntityVariationIndex = map.Find(weak.To)!.IndexOf(weak.Look) }),
    });

    /// <summary>Null for what is no area's main element.</summary>
    public static List<string>? SubElementsOf(MapElement main, MapElements map) =>
        main.Name == MapElements.EventArea ? [.. map.All.Where(e => e.IsPrize).Select(e => e.Name)]
        : main.Looks is not [{ Kind: LookKind.Ruins }] ? null
        : [.. map.All.Where(e => !e.IsPrize && MapElements.MainOf(e.Area) == main.Name).Select(e => e.Name)];

    IEnumerable<object> AreaRows() =>
        from main in map.All
        let subEntities = SubElementsOf(main, map)
        where subEntities != null
        select new { mainEntityConfig = new { mainEntity = main.Name, centerOfMainEntity = MapSpace.ToWorld(main.Place) }, subEntities };

    object AnimationRow(MapElement e)
    {
        var animations = shelf.AnimationsOf(e.Looks[0].File)!;
        return new
        {
            mapElementConfig = e.Name,
            animationsWithDuration = animations.Select(a => new { animation = a.Name, duration = a.Seconds }),
            defaultAnimation = animations.FirstOrDefault().Name ?? "",
        };
    }

    static object PoseRow(MapElement e) => new
    {
        mapElementConfig = e.Name,
        hasWonderingAnimation = true,
        defaultWonderingAnimationSubConfig = new
        {
            WonderingPoses = e.Poses.Select(pose => new
            {
                TransformData = new { Position = MapSpace.ToWorld(pose.Tile.X, pose.Tile.Y), RotationAxis = Facing(pose.LooksLeft) },
                pose.Animation,
            }),
        },
    };

    Vector2 SizeOf(MapElement e) => (shelf.Picture(e.Looks[^1].File)?.Size ?? new(128)) * e.Looks[^1].Scale;

    /// <summary>The whole thing is seen above the picker, which covers the lowest third.</summary>
    object Selection(MapElement e)
    {
        var look = e.Looks[^1];
        float height = SizeOf(e).Y, size = Math.Clamp(height / MapSpace.PixelsPerUnit / 1.3f, 3.6f, 4.4f);
        float down = height / 2 - shelf.Picture(look.File)!.Anchor.Y * look.Scale + size * .26f * MapSpace.PixelsPerUnit;
        return new
        {
            selectionElementConfigs = e.Looks.Index().Skip(1)
                .Select(l => new { variationElementConfig = Variant(e, l.Index + 1), icon = icons.Of(l.Item.File) }).ToList(),
            cameraSize = size,
            cameraPosition = MapSpace.CameraAt(MapSpace.ToPixels(look.Place.X, look.Place.Y) + new Vector2(0, down)),
        };
    }

    object Effect(MapElement e) => new
    {
        position = new Vector3(0, e.Looks[^1].Layer == PlanLayer.Roof ? 2 : 0, 0),
        scale = new Vector3(Math.Clamp(SizeOf(e).X / 300, .7f, 1.5f)),
    };

    /// <summary>The box that the middle of the view stays in, as the camera sees it.</summary>
    static object Bounds(MapPlan plan)
    {
        Vector2 from = new(plan.View[0], plan.View[1]), to = new(plan.View[2], plan.View[3]), middle = MapSpace.ToTile((from + to) / 2);
        return new { mapId = plan.Map, center = MapSpace.ToWorld(middle.X, middle.Y), size = new Vector3((to - from) / MapSpace.PixelsPerUnit, 1) };
    }
}
