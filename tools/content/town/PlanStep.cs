using System.Numerics;

namespace Wemble.ContentBuilder;

/// <summary>Reads the plans of both maps, and adds an element for everything that has a name there.</summary>
sealed class PlanStep : IBuildStep
{
    /// <summary>The names of the first look of ruined things, and of the look that they get when they are restored.</summary>
    public const string Ruined = "ruined", Restored = "restored";

    public void Build(BuildContext context)
    {
        var maps = context.Shared<MapElements>();
        maps.Footprints.Read(context);
        foreach (string file in (string[])["town/town.json", "town/lakeside.json"])
        {
            if (!context.Has(file)) continue;
            var plan = MapPlan.Read(context, file);
            if (plan == null) continue;
            maps.Plans.Add(plan);
            foreach (int area in plan.AreaNumbers) AddArea(maps, plan, area);
            AddThings(maps, plan);
            AddObstacles(maps, plan);
            if (plan.Channels.Length > 0) AddChannels(maps, plan);
        }
        if (maps.Plans.Count == 0) return;
        var town = maps.Plans[0];
        // The story can show the town at dusk and at night.
        AddElement(maps, town, "Dusk", LookKind.Veil, place: default, "dusk");
        AddElement(maps, town, "Night", LookKind.Veil, place: default, "night");

        // The things that players win in events have an area of their own. The game finds each area by an element with its name, so this
        // area gets an invisible element.
        AddPlaceholder(maps, town, MapElements.EventArea, LookKind.Nothing, place: default, "plain");
    }

    /// <summary>
    /// Adds the elements that show an area as a whole: a placeholder picture until the area is loaded, its ground with the scenery, and the
    /// mist that hides some areas at first.
    /// </summary>
    static void AddArea(MapElements maps, MapPlan plan, int area)
    {
        var things = ThingsIn(area, plan);
        var middle = things.Count == 0 ? default : new Vector3(things.Average(thing => thing.X), things.Average(thing => thing.Y), 0);
        bool isMapRuined = plan.Things.Any(thing => thing.State == PlanState.Ruined);  // true for the town, false for the Lakeside
        string[] looks = isMapRuined ? [Ruined, Restored] : [Restored];

        var placeholder = AddPlaceholder(maps, plan, MapElements.PlaceholderName(area), LookKind.Placeholder, middle, looks[0]);
        placeholder.IsShown = true;
        var ground = AddElement(maps, plan, $"Area.{area}", LookKind.Area, middle, looks);
        ground.IsShown = true;
        ground.Area = area;
        bool hasMist = things.Exists(thing => thing.IsMist);
        if (hasMist) AddElement(maps, plan, $"Mist.{area}", LookKind.Mist, middle, "closed").IsShown = true;
    }

    /// <returns>The things and the mist of an area, without its scenery, which is a part of the ground.</returns>
    static List<PlanThing> ThingsIn(int area, MapPlan plan) =>
        [.. plan.Things.Where(thing => thing.Area == area && !plan.Scenery.Contains(thing.Name))];

    static MapElement AddElement(MapElements maps, MapPlan plan, string name, LookKind kind, Vector3 place, params string[] looks)
    {
        var element = maps.Add(new(name, plan.Map, plan.File));
        element.Looks.AddRange(looks.Select(look => new ElementLook(look, kind, "", place)));
        return element;
    }

    /// <summary>
    /// Adds the element that stands for an area until the area is loaded. The game then hides it, but doesn't save that, because the next
    /// start has to load the area again.
    /// </summary>
    static MapElement AddPlaceholder(MapElements maps, MapPlan plan, string name, LookKind kind, Vector3 place, string look)
    {
        var placeholder = AddElement(maps, plan, name, kind, place, look);
        placeholder.IsStored = false;
        return placeholder;
    }

    /// <summary>Adds the things of a plan. The plan has a line for each look of a thing.</summary>
    static void AddThings(MapElements maps, MapPlan plan)
    {
        // AddArea has already added the scenery and the mist, as parts of their area.
        var lines = plan.Things.Where(plan.HasOwnElement);
        foreach (var linesWithSameName in lines.GroupBy(line => line.Name))
        {
            string name = linesWithSameName.Key;
            // Two things called Bench become the elements Bench.1 and Bench.2.
            var linesByThing = SplitByThing(linesWithSameName);
            for (int i = 0; i < linesByThing.Count; i++)
            {
                var linesOfThing = linesByThing[i];
                string elementName = linesByThing.Count == 1 ? name : $"{name}.{i + 1}";
                var element = CreateElement(elementName, nameInPlan: name, firstLine: linesOfThing[0], plan);
                bool isFromOlderEvent = plan.Items.Contains(name);  // a plan lists the things from older events as its "items"
                if (isFromOlderEvent) maps.OldEventItems.Add(element);
                else maps.Add(element);
                element.Looks.AddRange(linesOfThing.Select(LookOf));
                if (plan.Roaming.Contains(name)) LetRoam(element, i);
            }
        }
    }

    /// <summary>
    /// Finds out which lines of the same name belong to the same thing. If a plan has the lines "ruined, restored, ruined, restored" for
    /// Bench, there are two benches with two looks each.
    /// </summary>
    /// <returns>The lines of each thing. If it can be ruined, the line of the ruin comes first.</returns>
    static List<List<PlanThing>> SplitByThing(IEnumerable<PlanThing> linesWithSameName)
    {
        var things = new List<List<PlanThing>>();
        foreach (var linesOfLook in linesWithSameName.GroupBy(LookName).OrderBy(look => look.Key == Ruined ? 0 : 1))
        {
            // The first line of each look belongs to the first thing, the second line to the second thing, and so on.
            foreach (var (i, line) in linesOfLook.Index())
            {
                if (i == things.Count) things.Add([]);
                things[i].Add(line);
            }
        }
        return things;
    }

    /// <param name="nameInPlan">The name without the number that things of the same name get.</param>
    /// <param name="firstLine">The thing's first line in the plan.</param>
    static MapElement CreateElement(string name, string nameInPlan, PlanThing firstLine, MapPlan plan)
    {
        bool isMovingPrize = firstLine is { State: PlanState.Prize, Puppet: true };  // an animal that the player can win, for example
        return new(name, plan.Map, plan.File)
        {
            Area = IsLoadedWithArea(firstLine) ? firstLine.Area : 0,
            IsPrize = firstLine.State == PlanState.Prize,
            Pace = isMovingPrize ? 1 : 0,
            IsShown = firstLine.State is PlanState.Ruined or PlanState.Always,  // at the start of the story
            PlayerPicksLook = plan.Picked.Contains(nameInPlan),
            IsStored = !plan.Signposts.ContainsKey(nameInPlan),  // whether a signpost is shown isn't saved, but decided at each start
        };
    }

    /// <summary>
    /// Whether the game loads the thing together with the area in which it stands. Taxis are loaded without it, because they drive to other
    /// areas. The same goes for prizes, and for things that only appear in a scene.
    /// </summary>
    /// <param name="firstLine">The thing's first line in the plan.</param>
    static bool IsLoadedWithArea(PlanThing firstLine)
    {
        if (firstLine.State is PlanState.Scene or PlanState.Prize) return false;
        bool isVehicle = firstLine.Puppet && firstLine.State != PlanState.Ruined;  // the ruined puppets are heaps of leaves
        return !isVehicle;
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
            float angle = number + i * MathF.Tau / poses;
            var (sin, cos) = MathF.SinCos(angle);
            bool looksLeft = (i + number) % 2 == 0;
            element.Poses.Add((middle + new Vector2(cos, sin) * radius, looksLeft, "idle"));
        }
    }

    static string LookName(PlanThing line) => line.Look ?? line.State switch
    {
        PlanState.Ruined => Ruined,
        PlanState.Restored => Restored,
        PlanState.Found => "found",
        _ => "plain",
    };

    public static ElementLook LookOf(PlanThing line)
    {
        var kind = line.File == "" ? LookKind.Nothing : line.Puppet ? LookKind.Puppet : LookKind.Picture;
        return new(LookName(line), kind, line.File, new(line.X, line.Y, line.Z))
        {
            Skin = line.Skin, Scale = line.Scale, Depth = line.Depth, Flip = line.Flip, Floats = line.Floats, Layer = line.Layer,
        };
    }

    /// <summary>Notes the scenery and the water through which people can't walk.</summary>
    static void AddObstacles(MapElements maps, MapPlan plan)
    {
        foreach (var thing in plan.Things.Where(thing => plan.Scenery.Contains(thing.Name) && thing.Layer == PlanLayer.Standing))
        {
            var footprint = maps.Footprints.Of(thing.File, thing.Scale);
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

    /// <summary>Adds the water channels. They are dry at first. Later there is water in the garden, and then in the whole town.</summary>
    static void AddChannels(MapElements maps, MapPlan plan)
    {
        var channels = AddElement(maps, plan, "Channel", LookKind.Channel, place: default, looks: ["dry", "garden", "town"]);
        channels.IsShown = true;
    }
}
