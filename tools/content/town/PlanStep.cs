using System.Numerics;

namespace Wemble.ContentBuilder;

/// <summary>Reads the plans of both maps, and adds an element for everything that has a name there.</summary>
sealed class PlanStep : IBuildStep
{
    /// <summary>The names of the first look of ruined things, and of the look that they get when they are restored.</summary>
    public const string Ruined = "ruined", Restored = "restored";

    /// <summary>Reads the plans of both maps, and adds their areas and things to the map's elements.</summary>
    public void Build(BuildContext context)
    {
        var map = context.Shared<MapElements>();
        map.Footprints.Read(context);
        foreach (string file in (string[])["town/town.json", "town/lakeside.json"])
        {
            if (!context.Has(file)) continue;
            var plan = MapPlan.Read(context, file);
            if (plan == null) continue;
            map.Plans.Add(plan);
            foreach (int area in plan.AreaNumbers) AddArea(map, plan, area);
            AddThings(map, plan);
            AddObstacles(map, plan);
            if (plan.Channels.Length > 0) AddChannels(map, plan);
        }
        if (map.Plans.Count == 0) return;
        var town = map.Plans[0];
        // The dusk and the night are hidden until the story shows them.
        AddElement(map, town, "Dusk", LookKind.Veil, place: default, "dusk");
        AddElement(map, town, "Night", LookKind.Veil, place: default, "night");
        // The things that players win in events belong to no area. The game loads them like an area of their own.
        AddPlaceholder(map, town, MapElements.EventArea, LookKind.Nothing, place: default, "plain");
    }

    /// <summary>Adds the water channels. They are dry at first. Later there is water in the garden, and then in the whole town.</summary>
    static void AddChannels(MapElements map, MapPlan plan)
    {
        var channels = AddElement(map, plan, "Channel", LookKind.Channel, place: default, looks: ["dry", "garden", "town"]);
        channels.IsShown = true;
    }

    static MapElement AddElement(MapElements map, MapPlan plan, string name, LookKind kind, Vector3 place, params string[] looks)
    {
        var element = map.Add(new(name, plan.Map, plan.File));
        element.Looks.AddRange(looks.Select(look => new ElementLook(look, kind, "", place)));
        return element;
    }

    /// <summary>
    /// Adds the element that stands for an area until the area is loaded. The game then hides it, but doesn't save that, because the next
    /// start has to load the area again.
    /// </summary>
    static MapElement AddPlaceholder(MapElements map, MapPlan plan, string name, LookKind kind, Vector3 place, string look)
    {
        var placeholder = AddElement(map, plan, name, kind, place, look);
        placeholder.IsStored = false;
        return placeholder;
    }

    /// <summary>Adds the elements of an area itself: a placeholder picture until the area is loaded, its ground, and its mist.</summary>
    static void AddArea(MapElements map, MapPlan plan, int area)
    {
        var things = plan.Things.Where(thing => thing.Area == area && !plan.Scenery.Contains(thing.Name)).ToList();
        var middle = things.Count == 0 ? default : new Vector3(things.Average(thing => thing.X), things.Average(thing => thing.Y), 0);
        bool beginsRuined = plan.Things.Any(thing => thing.State == PlanState.Ruined);  // the whole town does, the Lakeside doesn't

        string firstLook = beginsRuined ? Ruined : Restored;
        AddPlaceholder(map, plan, MapElements.MainElementName(area), LookKind.Placeholder, middle, firstLook).IsShown = true;
        var ground = AddElement(map, plan, $"Area.{area}", LookKind.Area, middle, beginsRuined ? [Ruined, Restored] : [Restored]);
        ground.IsShown = true;
        ground.Area = area;
        bool hasMist = things.Exists(thing => thing.State == PlanState.Closed);  // only mist has this state
        if (hasMist) AddElement(map, plan, $"Mist.{area}", LookKind.Mist, middle, "closed").IsShown = true;
    }

    /// <summary>
    /// Adds the things of a plan. The plan has a line for each look of a thing. If a look of Bench has two lines, there are two benches:
    /// Bench.1 gets the first line of each look, and Bench.2 the second one.
    /// </summary>
    static void AddThings(MapElements map, MapPlan plan)
    {
        var things = plan.Things.Where(thing => !plan.Scenery.Contains(thing.Name) && thing.State != PlanState.Closed);
        foreach (var linesOfName in things.GroupBy(thing => thing.Name))
        {
            string name = linesOfName.Key;
            var looks = linesOfName.GroupBy(LookName).OrderBy(look => look.Key == Ruined ? 0 : 1);  // the ruin is always the first look
            var linesByLook = looks.Select(look => look.ToList()).ToList();
            int thingCount = linesByLook.Max(lines => lines.Count);
            for (int i = 0; i < thingCount; i++)
            {
                var looksOfThing = linesByLook.Where(lines => i < lines.Count);  // some looks have lines for only some of the things
                var linesOfThing = looksOfThing.Select(lines => lines[i]).ToList();
                string elementName = thingCount == 1 ? name : $"{name}.{i + 1}";
                var element = CreateElement(elementName, nameInPlan: name, linesOfThing[0], plan);
                bool isFromOlderEvent = plan.Items.Contains(name);  // a plan lists the things from older events as its "items"
                if (isFromOlderEvent) map.Items.Add(element);
                else map.Add(element);
                element.Looks.AddRange(linesOfThing.Select(LookOf));
                if (plan.Roaming.Contains(name)) LetRoam(element, i);
            }
        }
    }

    /// <param name="nameInPlan">The name without the number that things of the same name get.</param>
    /// <param name="firstLook">The line of the plan with the first look.</param>
    static MapElement CreateElement(string name, string nameInPlan, PlanThing firstLook, MapPlan plan)
    {
        bool isRuin = firstLook.State == PlanState.Ruined;
        bool canLeaveArea = firstLook.Puppet && !isRuin;  // taxis can, but the ruined puppets are heaps of leaves
        bool belongsToNoArea = canLeaveArea || firstLook.State is PlanState.Scene or PlanState.Prize;
        bool isMovingPrize = firstLook is { State: PlanState.Prize, Puppet: true };
        return new(name, plan.Map, plan.File)
        {
            Area = belongsToNoArea ? 0 : firstLook.Area,
            IsPrize = firstLook.State == PlanState.Prize,
            Pace = isMovingPrize ? 1 : 0,  // the game puts it in a new place at each visit, and can only move things with a pace
            IsShown = firstLook.State is PlanState.Ruined or PlanState.Always,
            PlayerPicksLook = plan.Picked.Contains(nameInPlan),
            IsStored = !plan.Signposts.ContainsKey(nameInPlan),  // at each start, the game decides anew whether to show signposts
        };
    }

    /// <summary>Gives a thing four places around its own, between which it moves.</summary>
    /// <param name="number">Differs between things of the same name, so that they don't all move in the same way.</param>
    static void LetRoam(MapElement element, int number)
    {
        const int poses = 4;
        const float radius = .4f;
        element.Pace = 1;
        var middle = new Vector2(element.Place.X, element.Place.Y);
        for (int i = 0; i < poses; i++)
        {
            var (sin, cos) = MathF.SinCos(number + i * MathF.Tau / poses);
            bool looksLeft = (i + number) % 2 == 0;
            element.Poses.Add((middle + new Vector2(cos, sin) * radius, looksLeft, "idle"));
        }
    }

    static string LookName(PlanThing thing) => thing.Look ?? thing.State switch
    {
        PlanState.Ruined => Ruined,
        PlanState.Restored => Restored,
        PlanState.Found => "found",
        _ => "plain",
    };

    public static ElementLook LookOf(PlanThing thing)
    {
        var kind = thing.File == "" ? LookKind.Nothing : thing.Puppet ? LookKind.Puppet : LookKind.Picture;
        return new(LookName(thing), kind, thing.File, new(thing.X, thing.Y, thing.Z))
        {
            Skin = thing.Skin, Scale = thing.Scale, Depth = thing.Depth, Flip = thing.Flip, Floats = thing.Floats, Layer = thing.Layer,
        };
    }

    /// <summary>Notes the scenery and the water through which people can't walk.</summary>
    static void AddObstacles(MapElements map, MapPlan plan)
    {
        foreach (var thing in plan.Things.Where(thing => plan.Scenery.Contains(thing.Name) && thing.Layer == PlanLayer.Standing))
        {
            var footprint = map.Footprints.Of(thing.File, thing.Scale);
            if (footprint.IsEmpty) continue;
            // Null for scenery that stands in the ruined area and in the restored one.
            bool? isRuined = thing.State == PlanState.Always ? null : thing.State == PlanState.Ruined;
            int area = plan.NearestArea(thing.X, thing.Y);
            plan.Obstacles.Add(new(thing.File, new(thing.X, thing.Y), thing.Scale, footprint, area, isRuined));
        }

        // People can step over all channels but the mill race.
        var waterFootprint = new Footprint(new(-.4f), new(.4f));
        foreach (var millRace in plan.Channels.Where(channel => channel.File.StartsWith("race-", StringComparison.Ordinal)))
        {
            foreach (var place in millRace.Places)
                plan.Obstacles.Add(new(millRace.File, place, Scale: 1, waterFootprint, plan.NearestArea(place.X, place.Y), IsRuined: null));
        }
    }
}
