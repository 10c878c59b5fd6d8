using SkiaSharp;

namespace Wemble.Map;

/// <summary>Builds the object of an element's variant from what the scenery says of it.</summary>
static class SceneryTemplates
{
    const double MistSeconds = 2;

    public static ElementTemplate? Find(string key) => !MapScenery.Current.Looks.TryGetValue(key, out var look) ? null
        : new(key, o => Build(o, look))
        {
            Pictures = [.. look.Ground.Concat(look.Flat).Select(flat => flat.Picture).Concat(look.Things.SelectMany(thing => thing.Pictures))
                .Distinct().Select(Run.Current.Get<Pictures>().Of)],
        };

    static void Build(SceneObject o, SceneryLook look)
    {
        o.Position = MapSpace.ToWorld(look.Place);
        switch (look.Kind)
        {
            case SceneryKind.Picture or SceneryKind.Puppet: Thing(o, look); break;
            case SceneryKind.Area or SceneryKind.Ruins: Area(o, look); break;
            case SceneryKind.Mist: Mist(o, look); break;
            case SceneryKind.Burst:
                MapBursts.Holder(o, 1).Add(new Burst(look.Burst));
                o.Add(new HostEngineContainer(new HostEngineMovementData(o)) { ComesWhole = true, LingerSeconds = 2 });
                break;
            default:
                if (look.Kind == SceneryKind.Veil) Floor(o).Add(new Veil(look.Name == "night") { Order = MapOrders.Veil });
                else Floor(o).Add(new FlatPictures(look.Flat, MapOrders.Channel));
                o.Add(new HostEngineContainer());
                break;
        }
    }

    /// <summary>Flat pictures count their pixels from here.</summary>
    static SceneObject Floor(SceneObject o) => new("floor", o) { Rotation = MapSpace.CameraTurn, WorldPosition = MapSpace.ToWorld(0, 0) };

    static void Thing(SceneObject o, SceneryLook look)
    {
        if (look.Flat.Length > 0) Floor(o).Add(new FlatPictures(look.Flat, MapOrders.Patches));
        var thing = new ThingFigure(o, look.Things[0], look.Moves);
        var touched = look.IsTouched || look.IsPerson || look.IsPrize && thing.Puppet != null ? thing.AddTapArea() : null;
        if (thing.Puppet != null) o.Add(new Person(thing.Puppet, look.WalkRate, look.IsPerson || look.IsPrize ? touched : null));
        if (look.IsPrize) o.Add(new OverMist(thing.Stand, look.Area));
        o.Add(new HostEngineContainer(
            new HostEngineMovementData(o),
            new HostEngineRotationData(thing.Figure),
            thing.Puppet == null ? null : new HostEngineSkeletonData(thing.Puppet),
            look.Speaks ? new HostEngineBubbleDialogData(thing.AddOverhead("mouth")) : null,
            look.IsTouched ? new HostEngineInputData(touched!) : null,
            look.IsTouched ? new HostEngine_Arrow_Data(Arrow(thing)) : null,
            look.IsLook ? new HostEngineSpawnAnimationData(thing.Item) : null,
            look.IsLook ? new HostEngineWiggleAnimationData(thing.Item) : null));
    }

    static SceneObject Arrow(ThingFigure thing)
    {
        var over = thing.AddOverhead("arrow");
        over.Active = false;
        over.Add(new PointingArrow());
        return over;
    }

    /// <summary>A stand-in lies a step lower: the area's own ground covers it while it fades.</summary>
    static void Area(SceneObject o, SceneryLook look)
    {
        var floor = Floor(o);
        int lower = look.Kind == SceneryKind.Ruins ? 100 : 0;
        var ground = floor.Add(new FlatPictures(look.Ground, (look.IsRuined ? MapOrders.DryGround : MapOrders.GreenGround) + look.Area - lower));
        var haze = new SKColor(look.IsRuined ? 0x80EDEBCBu : 0x80EAF6DCu);
        foreach (var flat in look.Flat)
            floor.Add(new FlatPictures([flat], flat.Picture.StartsWith("ground-", StringComparison.Ordinal) ? MapOrders.Patches : MapOrders.Outside + (int)flat.Y, haze));
        var area = o.Add(new HostEngineContainer { ComesWhole = true, LingerSeconds = look.Kind == SceneryKind.Area && look.IsRuined ? Greening.Seconds : 0 });
        o.Add(new Greening(area, look, ground, [.. look.Things.Select(thing => new ThingFigure(o, thing))]));
    }

    static void Mist(SceneObject o, SceneryLook look)
    {
        foreach (var cloud in look.Things) new ThingFigure(o, cloud).Item.Add(new Drift(cloud.Place.X * .31f + cloud.Place.Y * .17f));
        o.Add(new HostEngineContainer { FadeSeconds = MistSeconds });
    }
}
