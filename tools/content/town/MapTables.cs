using System.Numerics;

namespace Wemble.ContentBuilder;

/// <summary>
/// Makes the tables that tell the game which elements the maps have, and what each of them can do: move, speak, be tapped and so on.
/// </summary>
sealed class MapTables(MapElements maps, ArtIndex art, MapIcons icons)
{
    /// <summary>
    /// The game's move speed for a pace of one tile a second. The game moves an element 50 times a second, each time by a fortieth of its
    /// speed.
    /// </summary>
    const float MoveSpeedPerPace = .8f;

    /// <summary>So fast that an element turns at once. Turning only mirrors its picture.</summary>
    const float TurnSpeed = 10_000;

    IEnumerable<MapElement> WithPickedLook => maps.Elements.Where(e => e.PlayerPicksLook);
    IEnumerable<MapElement> Moving => maps.Elements.Where(e => e.Pace > 0);
    IEnumerable<MapElement> Puppets => maps.Elements.Where(e => e.Looks[0].Kind == LookKind.Puppet);
    IEnumerable<KeyValuePair<string, int>> Signposts => maps.Plans.SelectMany(plan => plan.Signposts);

    IEnumerable<string> Names(Func<MapElement, bool> condition) => maps.Elements.Where(condition).Select(e => e.Name);

    /// <returns>
    /// All tables, each under the name by which the game loads it. Their members have the names that the game's classes have.
    /// </returns>
    public Dictionary<string, object> All() => new()
    {
        ["map_element_repository"] = new { collection = Names(_ => true) },
        ["map_feature_repository_database"] = new
        {
            // SAVE: don't change prefKey, because the players' saves contain it.
            databaseConfig = Names(e => e.IsStored).Select(name => new { mapElementConfig = name, prefKey = $"Map_V2_{name}" }),
        },
        ["map_feature_repository_activation"] = new
        {
            configs = maps.Elements.Select(e => new { mapElementConfig = e.Name, mapIds = MapsOf(e) }),
        },
        ["map_feature_repository_default_visibility"] = new
        {
            defaultVisibilityConfigs = maps.Elements.Select(e => new { mapElementConfig = e.Name, isVisible = e.IsShown }),
        },
        ["map_feature_repository_variation"] = new
        {
            variationToMapElementMap = maps.Elements.Select(e => new { mapElementConfig = e.Name, variationElements = Variants(e) }),
        },
        ["map_feature_repository_claim-repository"] = new
        {
            claimConfigs = maps.Elements.Where(e => e.IsPrize)
                .Select(e => new { mapElementConfig = e.Name, claimableVariations = Variants(e) }),
        },
        ["map_feature_repository_interdependent-entities"] = new
        {
            interdependentCollection = maps.Plans.SelectMany(plan => plan.Picked).Select(maps.Named).Where(group => group.Count > 1)
                .Select(group => new { interdependentConfigs = group.Select(e => e.Name) }),
        },
        ["map_feature_repository_strong_entity"] = new { strongEntityConfigs = StrongRows() },
        ["map_feature_repository_decomposition"] = new { decompositionConfigs = AreaRows() },
        ["map_feature_repository_movement"] = new
        {
            movementConfig = Moving.Select(e =>
                new { mapElementConfig = e.Name, moveSpeed = e.Pace * MoveSpeedPerPace, home = MapSpace.ToWorld(e.Place) }),
        },
        ["map_feature_repository_rotation"] = new
        {
            rotationConfigs = Moving.Select(e =>
                new { mapElementConfig = e.Name, rotateSpeed = TurnSpeed, home = Facing(e.Looks[0].Flip) }),
        },
        ["map_feature_repository_animation"] = new { animationConfigs = Puppets.Select(AnimationRow) },
        ["map_engine_feature_repository_skeleton"] = new { skeletonMapElementsCollection = Puppets.Select(e => e.Name) },
        ["map_engine_feature_repository_animation"] = new { mapElementsConfigs = Array.Empty<string>() },
        ["map_feature_repository_bubble_dialog"] = new
        {
            bubbleDialogConfig = Names(e => e.Speaks).Select(name => new { mapElementConfig = name }),
        },
        ["map_feature_repository_wondering_animation"] = new
        {
            wonderingAnimationConfigs = maps.Elements.Where(e => e.Poses.Count > 0).Select(PoseRow),
        },
        ["map_feature_repository_selection"] = new
        {
            mapElementToSelectionConfigsPairs = WithPickedLook
                .Select(e => new { mapElementConfig = e.Name, SelectionConfig = Selection(e) }).ToList(),
        },
        ["map_feature_repository_spawn_animation"] = new
        {
            spawnAnimationConfig = WithPickedLook.Select(e => new { mapElementConfig = e.Name, duration = .14f, moveDistance = .12f }),
        },
        ["map_feature_repository_wiggle_animation"] = new
        {
            wiggleAnimationConfig = WithPickedLook.Select(e =>
                new { mapElementConfig = e.Name, scaleAnimationFactor = .06f, localMoveAnimationFactor = .08f, duration = .12f }),
        },
        ["map_feature_repository_spawn_effect"] = new
        {
            mapElementToSpawnEffectConfigs = WithPickedLook.Select(e =>
                new { mapElementConfig = e.Name, spawnEffectConfig = new[] { Effect(e) } }),
        },
        ["engine_interactable_repository"] = new
        {
            interactableConfigs = Names(e => e.IsPointedAt).Union(Signposts.Select(s => s.Key))
                .Select(name => new { mapElementConfig = name }),
        },
        ["engine_interactable_map_switch_repository"] = new
        {
            mapSwitchInteractableConfig = Signposts.Select(s => new { mapElementConfig = s.Key, targetSwitchMapId = s.Value }),
        },
        ["engine_interactable_map_engine_arrow_repository"] = new { mapElementConfig = Names(e => e.IsPointedAt) },
        ["map_elements_tutorial_repository"] = new
        {
            tutorialsConfig = maps.Elements.Where(e => e.IsPointedAt)
                .Select(e => new { mapElementConfig = e.Name, size = SizeOf(e) * 1.4f }),
        },
        ["hide_in_map_switch_repository"] = new { mapElements = Names(e => e.IsGuest) },
        ["map_feature_repository_maps_camera_constraint"] = new { mapCameraConstraintConfigs = maps.Plans.Select(Bounds) },
    };

    /// <returns>The maps on which an element exists. Dusk and night exist on all of them.</returns>
    int[] MapsOf(MapElement e) => e.Looks[0].Kind == LookKind.Veil ? [.. maps.Plans.Select(plan => plan.Map)] : [e.Map];

    static Vector3 Facing(bool isLeft) => isLeft ? MapSpace.FacingLeft : MapSpace.FacingRight;
    static IEnumerable<object> Variants(MapElement e) => e.Looks.Select((_, i) => Variant(e, i + 1));
    static object Variant(MapElement e, int index) => new { index, sceneObjectKey = MapScenery.KeyOf(e, index) };

    /// <summary>The weak elements, which are only shown while another element, the strong one, has a certain look.</summary>
    IEnumerable<object> StrongRows() => maps.Plans.SelectMany(plan => plan.Weak).GroupBy(weak => weak.To).Select(weakOfStrong => new
    {
        strongEntity = weakOfStrong.Key,
        weakEntityElement = weakOfStrong.SelectMany(
            weak => maps.Named(weak.Name),
            (weak, e) => new { weakEntity = e.Name, strongEntityVariationIndex = maps.Find(weak.To)!.LookNumber(weak.Look) }),
    });

    /// <returns>The elements that the game loads in place of an area's placeholder. Null if the element isn't a placeholder.</returns>
    public static List<string>? ElementsOfArea(MapElement placeholder, MapElements maps)
    {
        string name = placeholder.Name;
        if (name == MapElements.EventArea) return [.. maps.Elements.Where(e => e.IsPrize).Select(e => e.Name)];
        if (placeholder.Looks is not [{ Kind: LookKind.Placeholder }]) return null;
        return [.. maps.Elements.Where(e => !e.IsPrize && MapElements.PlaceholderName(e.Area) == name).Select(e => e.Name)];
    }

    IEnumerable<object> AreaRows() =>
        from e in maps.Elements
        let subEntities = ElementsOfArea(e, maps)
        where subEntities != null
        select new { mainEntityConfig = new { mainEntity = e.Name, centerOfMainEntity = MapSpace.ToWorld(e.Place) }, subEntities };

    object AnimationRow(MapElement e)
    {
        var animations = art.AnimationsOf(e.Looks[0].File)!;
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

    /// <summary>The size of the element's last look, in pixels. A look without a picture counts as 128 x 128.</summary>
    Vector2 SizeOf(MapElement e)
    {
        var look = e.Looks[^1];
        return (art.Picture(look.File)?.Size ?? new(128)) * look.Scale;
    }

    /// <summary>
    /// What the game needs to let the player choose a look: the icons of the looks, and a camera position from which the thing is seen
    /// completely.
    /// </summary>
    object Selection(MapElement e)
    {
        const float MinViewHeight = 7.2f, MaxViewHeight = 8.8f;
        const float PartOfView = .65f;  // the thing fills this part of the view's height
        float viewHeight = Math.Clamp(SizeOf(e).Y / MapSpace.PixelsPerUnit / PartOfView, MinViewHeight, MaxViewHeight);
        var middleOfView = MiddleOfView(e, viewHeight);
        return new
        {
            selectionElementConfigs = Variants(e).Zip(e.Looks, (variant, look) => (Variant: variant, Look: look))
                .Skip(1)  // the first look is the ruin, which the player can't choose
                .Select(choice => new { variationElementConfig = choice.Variant, icon = icons.Request(choice.Look.File) })
                .ToList(),
            cameraSize = viewHeight / 2,
            cameraPosition = MapSpace.CameraAt(middleOfView),
        };
    }

    /// <summary>
    /// The point at which the camera looks while the player chooses a look, in pixels. It lies a little below the thing's middle. So the
    /// thing is seen above the panel with the icons, which covers the lowest third of the screen.
    /// </summary>
    /// <param name="viewHeight">In the world's units, not in pixels.</param>
    Vector2 MiddleOfView(MapElement e, float viewHeight)
    {
        const float PartBelowThing = .13f;  // how far the view's middle lies below the thing's middle, as a part of the view's height
        var look = e.Looks[^1];  // not the first one, because that is the ruin
        float fromTopToAnchor = art.Picture(look.File)!.Anchor.Y * look.Scale;
        float fromTopToMiddle = SizeOf(e).Y / 2;
        float fromAnchorToMiddle = fromTopToMiddle - fromTopToAnchor;
        float fromAnchorToMiddleOfView = fromAnchorToMiddle + viewHeight * PartBelowThing * MapSpace.PixelsPerUnit;
        var anchor = MapSpace.ToPixels(look.Place.X, look.Place.Y);  // the picture's anchor lies on the thing's place
        return anchor + new Vector2(0, fromAnchorToMiddleOfView);
    }

    /// <summary>The burst of particles that is shown when the player has chosen a look.</summary>
    object Effect(MapElement e) => new
    {
        position = new Vector3(0, e.Looks[^1].Layer == PlanLayer.Roof ? 2 : 0, 0),
        scale = new Vector3(Math.Clamp(SizeOf(e).X / 300, .7f, 1.5f)),
    };

    /// <summary>The rectangle in which the middle of the view always stays.</summary>
    static object Bounds(MapPlan plan)
    {
        Vector2 upperLeft = new(plan.View[0], plan.View[1]), lowerRight = new(plan.View[2], plan.View[3]);
        var middle = MapSpace.ToTile((upperLeft + lowerRight) / 2);
        var size = (lowerRight - upperLeft) / MapSpace.PixelsPerUnit;
        return new { mapId = plan.Map, center = MapSpace.ToWorld(middle.X, middle.Y), size = new Vector3(size, 1) };
    }
}
