using System.Numerics;
using System.Text;

namespace Wemble.ContentBuilder;

/// <summary>What each variant of an element looks like: all that the game needs to put it on the map.</summary>
sealed class MapScenery(BuildContext context, MapElements map, PictureShelf shelf)
{
    const float StandInScale = .3f;

    readonly GroundPainter ground = new(context);

    public static string KeyOf(MapElement element, int index) => $"{element.Name}/{index}";

    public object Describe() => new
    {
        Painted = map.Plans.ToDictionary(p => p.Map, p => p.Painted),
        Looks = map.All.Concat(map.Items).SelectMany(e => e.Looks.Select((look, i) => (Key: KeyOf(e, i + 1), Look: Describe(e, look)))).ToDictionary(),
    };

    object Describe(MapElement element, ElementLook look)
    {
        var plan = map.Plan(element.Map);
        bool isLook = element.IsPicked && look.Name != PlanStep.Ruined;
        int area = look.Kind is LookKind.Area or LookKind.Ruins or LookKind.Mist ? int.Parse(element.Name.Split('.')[1])
            : plan.OwnerOf(look.Place.X, look.Place.Y);
        bool isDry = look.Name == PlanStep.Ruined;
        bool hasGround = look.Kind is LookKind.Area or LookKind.Ruins;
        return new
        {
            Kind = look.Kind.ToString(), look.Name, look.Place, Area = area,
            Burst = look.Kind == LookKind.Burst ? look.File : "",
            Moves = element.Pace > 0, element.WalkRate, element.Speaks, element.IsPerson, element.IsPrize, IsLook = isLook,
            IsTouched = isLook || element.IsPointedAt || plan.Signposts.ContainsKey(element.Name),
            Ground = hasGround ? ground.Paint(plan, area, isDry) : [],
            Flat = look.Kind switch
            {
                LookKind.Area => OnTheGround(plan, area, isDry),
                LookKind.Ruins => [.. Outside(plan, area, isDry), StandIn(plan, area)],
                LookKind.Channel => Channel(plan, look.Name),
                LookKind.Picture when isDry => Patch(plan, look),
                _ => [],
            },
            Things = (look.Kind switch
            {
                LookKind.Picture or LookKind.Puppet => [look],
                LookKind.Area => SceneryOf(plan, area, isDry).Where(t => t.Layer != PlanLayer.Outside).Select(PlanStep.LookOf),
                LookKind.Mist => plan.Things.Where(t => t.Area == area && t.State == PlanState.Closed).Select(PlanStep.LookOf),
                _ => [],
            }).Select(Thing),
        };
    }

    object Thing(ElementLook look)
    {
        var print = map.FootprintOf(look);
        bool isPuppet = look.Kind == LookKind.Puppet;
        return new
        {
            look.File, IsPuppet = isPuppet, look.Skin, look.Place, look.Scale, look.Flip, look.Depth, look.Floats, Layer = look.Layer.ToString(),
            print.From, print.To, print.IsOpen, Parts = isPuppet ? [] : shelf.Picture(look.File)?.Parts ?? [],
        };
    }

    static IEnumerable<PlanThing> SceneryOf(MapPlan plan, int area, bool isDry) => plan.Things.Where(t =>
        plan.Scenery.Contains(t.Name) && (t.Area == 0 ? plan.OwnerOf(t.X, t.Y) : t.Area) == area
        && (t.State == PlanState.Always || t.State == (isDry ? PlanState.Ruined : PlanState.Restored)));

    IEnumerable<FlatPicture> OnTheGround(MapPlan plan, int area, bool isDry)
    {
        const int most = 70;
        var paving = new Paving(plan.Paths, isDry);
        var flowers =
            from y in Enumerable.Range(-most, most * 2)
            from x in Enumerable.Range(-most, most * 2)
            where paving.HasFlowers(x, y) && IsPainted(plan, MapSpace.ToPixels(x, y), 0) && plan.OwnerOf(x + .5, y + .5) == area
            select Flat("ground-flowers", x + .5f, y + .5f) with { IsHazy = plan.AreaAt(x + .5, y + .5) == 0 };
        return flowers.Concat(Outside(plan, area, isDry));
    }

    IEnumerable<FlatPicture> Outside(MapPlan plan, int area, bool isDry) =>
        from t in SceneryOf(plan, area, isDry)
        where t.Layer == PlanLayer.Outside && IsPainted(plan, MapSpace.ToPixels(t.X, t.Y), 220)
        orderby t.X + t.Y
        select Flat(shelf.Picture(t.File) is { Parts: [_, ..] } ? $"{t.File}#rest" : t.File, t.X, t.Y) with { Scale = t.Scale, IsHazy = true };

    static bool IsPainted(MapPlan plan, Vector2 at, int more) =>
        at.X > plan.Painted[0] - more && at.Y > plan.Painted[1] && at.X < plan.Painted[2] + more && at.Y < plan.Painted[3] + more * 2;

    static FlatPicture Flat(string picture, float x, float y) => new(picture, MapSpace.ToPixels(x, y).X, MapSpace.ToPixels(x, y).Y);

    /// <summary>Bare earth under a ruin: the grass around it may be green already.</summary>
    IEnumerable<FlatPicture> Patch(MapPlan plan, ElementLook ruin)
    {
        var print = map.FootprintOf(ruin);
        var size = print.To - print.From;
        if (Math.Min(size.X, size.Y) < 1 || ruin.Layer != PlanLayer.Standing || plan.IsPaved(ruin.Place.X, ruin.Place.Y)) return [];
        return [Flat("ground-patch", ruin.Place.X, ruin.Place.Y) with { Scale = (size.X + size.Y) / 4.6f }];
    }

    /// <summary>The garden's water ends at the hedges; a lane is carried over the channel only where water runs.</summary>
    static IEnumerable<FlatPicture> Channel(MapPlan plan, string look)
    {
        const float hedges = 14;
        foreach (var channel in plan.Channels)
            foreach (var at in channel.Places)
            {
                bool isWet = look == "town" || look == "garden" && at.X < hedges && at.Y < hedges;
                if (isWet) yield return Flat(channel.File, at.X, at.Y);
                else if (!channel.File.Contains("-cover-", StringComparison.Ordinal)) yield return Flat($"{channel.File}-dry", at.X, at.Y);
            }
    }

    /// <summary>All that stands in an area at first, as one small picture: it is seen until the area is loaded.</summary>
    FlatPicture StandIn(MapPlan plan, int area)
    {
        var things = new StringBuilder();
        Vector2 least = new(float.MaxValue), most = new(float.MinValue);
        var standing = plan.Things.Where(t => t.Area == area && t.State is PlanState.Ruined or PlanState.Always && !t.Puppet);
        foreach (var t in standing.OrderBy(t => t.Layer == PlanLayer.Ground ? float.MinValue : t.X + t.Y + t.Depth))
        {
            if (shelf.Picture(t.File) is not { } picture) continue;
            Vector2 corner = MapSpace.ToPixels(t.X, t.Y, t.Z) - picture.Anchor * t.Scale, size = picture.Size * t.Scale;
            (least, most) = (Vector2.Min(least, corner), Vector2.Max(most, corner + size));
            things.Append($"<use href=\"picture:{t.File}\" x=\"{corner.X:0.#}\" y=\"{corner.Y:0.#}\" width=\"{size.X:0.#}\" height=\"{size.Y:0.#}\"/>");
        }
        var whole = most - least;
        string name = $"stand-in-{area}", svg = $"<svg xmlns=\"http://www.w3.org/2000/svg\" width=\"{whole.X * StandInScale:0.##}\" "
            + $"height=\"{whole.Y * StandInScale:0.##}\" viewBox=\"{least.X:0.#} {least.Y:0.#} {whole.X:0.#} {whole.Y:0.#}\" data-anchor=\"0 0\">{things}</svg>";
        context.Shared<PictureJobs>().Add(new(name, plan.Map > 1 ? "lakeside" : "ground-dry", svg, plan.File));
        return new(name, 0, 0, 1 / StandInScale);
    }
}
