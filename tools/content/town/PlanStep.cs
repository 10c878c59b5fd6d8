using System.Numerics;

namespace Wemble.ContentBuilder;

/// <summary>Reads the plans of the maps and makes an element of all that has a name there.</summary>
sealed class PlanStep : IBuildStep
{
    public const string Ruined = "ruined", Restored = "restored";

    public void Build(BuildContext context)
    {
        var map = context.Shared<MapElements>();
        map.Footprints.Read(context);
        foreach (string file in (string[])["town/town.json", "town/lakeside.json"])
        {
            if (!context.Has(file) || MapPlan.Read(context, file) is not { } plan) continue;
            map.Plans.Add(plan);
            foreach (int area in plan.AreaNumbers) AddArea(map, plan, area);
            AddThings(map, plan);
            AddObstacles(map, plan);
            if (plan.Channels.Length > 0) Add(map, plan, "Channel", LookKind.Channel, default, "dry", "garden", "town").IsShown = true;
        }
        if (map.Plans is not [var town, ..]) return;
        Add(map, town, "Dusk", LookKind.Veil, default, "dusk");
        Add(map, town, "Night", LookKind.Veil, default, "night");
        Add(map, town, MapElements.EventArea, LookKind.Nothing, default, "plain").IsStored = false;
    }

    static MapElement Add(MapElements map, MapPlan plan, string name, LookKind kind, Vector3 place, params string[] looks)
    {
        var element = map.Add(new(name, plan.Map, plan.File));
        element.Looks.AddRange(looks.Select(look => new ElementLook(look, kind, "", place)));
        return element;
    }

    static void AddArea(MapElements map, MapPlan plan, int area)
    {
        var named = plan.Things.Where(t => t.Area == area && !plan.Scenery.Contains(t.Name)).ToList();
        var middle = named.Count == 0 ? default : new Vector3(named.Average(t => t.X), named.Average(t => t.Y), 0);
        bool hasRuins = plan.Things.Any(t => t.State == PlanState.Ruined);

        var main = Add(map, plan, MapElements.MainOf(area), LookKind.Ruins, middle, hasRuins ? Ruined : Restored);
        (main.IsShown, main.IsStored) = (true, false);
        var ground = Add(map, plan, $"Area.{area}", LookKind.Area, middle, hasRuins ? [Ruined, Restored] : [Restored]);
        (ground.IsShown, ground.Area) = (true, area);
        if (named.Exists(t => t.State == PlanState.Closed)) Add(map, plan, $"Mist.{area}", LookKind.Mist, middle, "closed").IsShown = true;
    }

    /// <summary>Where several things bear one name, the second line of each look belongs to the second of them.</summary>
    static void AddThings(MapElements map, MapPlan plan)
    {
        foreach (var lines in plan.Things.Where(t => !plan.Scenery.Contains(t.Name) && t.State != PlanState.Closed).GroupBy(t => t.Name))
        {
            var looks = lines.GroupBy(LookName).OrderBy(look => look.Key != Ruined).Select(look => look.ToList()).ToList();
            int count = looks.Max(look => look.Count);
            for (int i = 0; i < count; i++)
            {
                var own = looks.Where(look => i < look.Count).Select(look => look[i]).ToList();
                var first = own[0];
                bool isVehicle = first is { Puppet: true, State: not PlanState.Ruined };
                var element = new MapElement(count == 1 ? lines.Key : $"{lines.Key}.{i + 1}", plan.Map, plan.File)
                {
                    Area = isVehicle || first.State is PlanState.Scene or PlanState.Prize ? 0 : first.Area,
                    IsPrize = first.State == PlanState.Prize,
                    Pace = first is { State: PlanState.Prize, Puppet: true } ? 1 : 0,  // so that it can take poses
                    IsShown = first.State is PlanState.Ruined or PlanState.Always,
                    IsPicked = plan.Picked.Contains(lines.Key),
                    IsStored = !plan.Signposts.ContainsKey(lines.Key),
                };
                if (plan.Items.Contains(lines.Key)) map.Items.Add(element);
                else map.Add(element);
                element.Looks.AddRange(own.Select(LookOf));
                if (plan.Roaming.Contains(lines.Key)) LetRoam(element, i);
            }
        }
    }

    static void LetRoam(MapElement element, int number)
    {
        const int poses = 4;
        const float reach = .4f;
        element.Pace = 1;
        for (int i = 0; i < poses; i++)
        {
            var (down, across) = MathF.SinCos(number + i * MathF.Tau / poses);
            element.Poses.Add((new Vector2(element.Place.X, element.Place.Y) + new Vector2(across, down) * reach, (i + number) % 2 == 0, "idle"));
        }
    }

    static string LookName(PlanThing thing) => thing.Look ?? thing.State switch
    {
        PlanState.Ruined => Ruined,
        PlanState.Restored => Restored,
        PlanState.Found => "found",
        _ => "plain",
    };

    public static ElementLook LookOf(PlanThing t) =>
        new(LookName(t), t.File == "" ? LookKind.Nothing : t.Puppet ? LookKind.Puppet : LookKind.Picture, t.File, new(t.X, t.Y, t.Z))
    {
        Skin = t.Skin, Scale = t.Scale, Depth = t.Depth, Flip = t.Flip, Floats = t.Floats, Layer = t.Layer,
    };

    static void AddObstacles(MapElements map, MapPlan plan)
    {
        foreach (var t in plan.Things.Where(t => plan.Scenery.Contains(t.Name) && t.Layer == PlanLayer.Standing))
            if (map.Footprints.Of(t.File, t.Scale) is { IsEmpty: false } print)
                plan.Obstacles.Add(new(t.File, new(t.X, t.Y), t.Scale, print, plan.OwnerOf(t.X, t.Y),
                    t.State == PlanState.Always ? null : t.State == PlanState.Ruined));
        foreach (var race in plan.Channels.Where(c => c.File.StartsWith("race-", StringComparison.Ordinal)))
            plan.Obstacles.AddRange(race.Places.Select(p => new Obstacle(race.File, p, 1, new(new(-.4f), new(.4f)), plan.OwnerOf(p.X, p.Y), null)));
    }
}
