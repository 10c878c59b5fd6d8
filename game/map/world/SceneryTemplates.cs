using SkiaSharp;

namespace Wemble.Map;

/// <summary>
/// Creates the templates of the map's elements. Each variant of an element has a look in <see cref="MapScenery"/>, and a template that
/// builds the object with this look.
/// </summary>
static class SceneryTemplates
{
    const double MistFadeSeconds = 2;

    /// <summary>When the story hides a burst, its particles can still fly for this long.</summary>
    const double BurstSeconds = 2;

    /// <param name="key">The element's name and the number of its variant, for example "Mist.3/1".</param>
    /// <returns>Null if the scenery has no look with this key.</returns>
    public static ElementTemplate? Find(string key)
    {
        if (!MapScenery.Current.Looks.TryGetValue(key, out var look)) return null;
        var flatPictures = look.Ground.Concat(look.Flat).Select(flat => flat.Picture);
        var standingPictures = look.Things.SelectMany(thing => thing.PictureNames);
        return new(key, o => Build(o, look))
        {
            Pictures = [.. flatPictures.Concat(standingPictures).Distinct().Select(Run.Current.Get<Pictures>().Of)],
        };
    }

    /// <summary>Each object gets a <see cref="HostEngineContainer"/>, which fades it and lets the map's features control it.</summary>
    static void Build(SceneObject o, SceneryLook look)
    {
        o.Position = MapSpace.ToWorld(look.Place);
        switch (look.Kind)
        {
            case SceneryKind.Picture or SceneryKind.Puppet:
                BuildThing(o, look);
                break;
            case SceneryKind.Area or SceneryKind.Placeholder:
                BuildArea(o, look);
                break;
            case SceneryKind.Mist:
                BuildMist(o, look);
                break;
            case SceneryKind.Burst:
                MapBursts.MakeHolder(o, scale: 1).Add(new Burst(look.Burst));
                o.Add(new HostEngineContainer { SkipsFadeIn = true, FadeOutDelay = BurstSeconds });
                break;
            case SceneryKind.Veil:
                MakeFloor(o).Add(new Veil(isNight: look.Name == "night") { Order = MapOrders.Veil });
                o.Add(new HostEngineContainer());
                break;
            default:  // the water channel, or a look that shows nothing
                MakeFloor(o).Add(new FlatPictures(look.Flat, MapOrders.Channel));
                o.Add(new HostEngineContainer());
                break;
        }
    }

    /// <summary>Creates an object at tile (0, 0), because the places of flat pictures are counted from there.</summary>
    static SceneObject MakeFloor(SceneObject parent) =>
        new("floor", parent) { Rotation = MapSpace.CameraTurn, WorldPosition = MapSpace.ToWorld(0, 0) };

    /// <summary>Builds a single thing or person that stands on the map, for example the fountain.</summary>
    static void BuildThing(SceneObject o, SceneryLook look)
    {
        // Large ruins stand on a patch of bare earth.
        if (look.Flat.Length > 0) MakeFloor(o).Add(new FlatPictures(look.Flat, MapOrders.Patches));

        var thing = new ThingFigure(o, look.Things[0], look.Moves);

        // People greet the player when they are tapped. So do prizes that are puppets.
        bool canGreet = look.IsPerson || look.IsPrize && thing.Puppet != null;
        bool canBeTapped = look.HasTouchAction || canGreet;
        var tapArea = canBeTapped ? thing.AddTapArea() : null;
        if (thing.Puppet != null) o.Add(new WalkingPuppet(thing.Puppet, look.WalkRate, greetingArea: canGreet ? tapArea : null));
        if (look.IsPrize) o.Add(new OverMist(thing.Block, look.Area));  // the player sees a prize even while mist covers its area

        // List what the story and the player can do with the thing: move it, turn it, let it speak, and so on.
        List<HostEngineDataElement> abilities = [new HostEngineMovementData(o), new HostEngineRotationData(thing.Figure)];
        if (thing.Puppet != null) abilities.Add(new HostEngineSkeletonData(thing.Puppet));
        if (look.Speaks) abilities.Add(new HostEngineBubbleDialogData(thing.AddOverhead("mouth")));
        if (look.HasTouchAction)
        {
            abilities.Add(new HostEngineInputData(tapArea!));
            abilities.Add(new HostEngine_Arrow_Data(MakeTutorialArrow(thing)));
        }
        if (look.CanPlayerChoose)
        {
            // The thing wiggles when the player holds it to choose another look. The new look hops when it appears.
            abilities.Add(new HostEngineSpawnAnimationData(thing.Item));
            abilities.Add(new HostEngineWiggleAnimationData(thing.Item));
        }
        o.Add(new HostEngineContainer(abilities));
    }

    static SceneObject MakeTutorialArrow(ThingFigure thing)
    {
        var arrow = thing.AddOverhead("arrow");
        arrow.Active = false;
        arrow.Add(new PointingArrow());
        return arrow;
    }

    /// <summary>Builds the ground and the scenery of a whole area, or the placeholder that is shown until the area is loaded.</summary>
    static void BuildArea(SceneObject o, SceneryLook look)
    {
        var floor = MakeFloor(o);

        // The grounds of neighbouring areas overlap: the area with the higher number lies on top. Placeholders lie below all of them, so a
        // loaded area covers its placeholder at once.
        bool isPlaceholder = look.Kind == SceneryKind.Placeholder;
        int placeholderOffset = isPlaceholder ? -100 : 0;
        int groundOrder = look.IsRuined ? MapOrders.RuinedGround : MapOrders.RestoredGround;
        var ground = floor.Add(new FlatPictures(look.Ground, groundOrder + look.Area + placeholderOffset));

        var paleColour = new SKColor(look.IsRuined ? 0x80EDEBCBu : 0x80EAF6DCu);
        foreach (var flat in look.Flat)
        {
            // Pictures that don't belong to the ground lie outside the town's walls. Sorted by Y, the nearer ones cover the others.
            bool isOnTheGround = flat.Picture.StartsWith("ground-", StringComparison.Ordinal);
            int order = isOnTheGround ? MapOrders.Patches : MapOrders.Outside + (int)flat.Y;
            var overlay = flat.IsHazy ? paleColour : default;  // makes distant pictures paler
            floor.Add(new FlatPictures([flat], order, overlay));
        }

        // A ruined area stays visible until the green ground of the restored area has covered it.
        bool isRuinedArea = look.IsRuined && !isPlaceholder;
        double fadeOutDelay = isRuinedArea ? Greening.SpreadSeconds : 0;

        // Greening animates how a restored area appears, so areas don't fade in.
        var container = o.Add(new HostEngineContainer { SkipsFadeIn = true, FadeOutDelay = fadeOutDelay });
        List<ThingFigure> things = [.. look.Things.Select(thing => new ThingFigure(o, thing))];
        o.Add(new Greening(container, look, ground, things));
    }

    static void BuildMist(SceneObject o, SceneryLook look)
    {
        foreach (var cloud in look.Things)
        {
            float phase = cloud.Place.X * .31f + cloud.Place.Y * .17f;  // differs from cloud to cloud
            new ThingFigure(o, cloud).Item.Add(new Drift(phase));
        }
        o.Add(new HostEngineContainer { FadeSeconds = MistFadeSeconds });  // fades the mist in and out
    }
}
