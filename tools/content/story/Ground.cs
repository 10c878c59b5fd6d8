/*
 * Takes a snapshot of one map from the state of the town, and tells whether somebody can stand at
 * a place, whether a straight walk is free, and which free place is nearest. The constructor
 * gathers the things and the people; the queries only read these lists, so they don't see later
 * moves. Across looks only at footprints, in tiles. Objection adds paths, closed areas, neighbours
 * and cover, partly in pixels, and Offer repeats it over a grid of places.
 */
using System.Numerics;

namespace Wemble.ContentBuilder;

/// <summary>One map at one moment: where somebody can stand and be seen.</summary>
sealed class Ground
{
    /// <summary>
    /// Stride and Apart are in tiles, PersonHalfWidth is in pixels.
    /// </summary>
    const float Stride = .15f, PersonHalfWidth = 22, Apart = .99f;

    readonly Script script;
    readonly Silhouettes silhouettes;
    readonly MapPlan plan;
    readonly int[]? openAreas;
    readonly List<Thing> things = [];
    readonly List<(MapElement Who, Vector3 Place)> people = [];

    sealed record Thing(string Name, string Picture, Vector3 Place, float Scale, Footprint Footprint, bool Stands);

    /// <param name="openAreas">Null: all.</param>
    public Ground(Script script, Silhouettes silhouettes, TownState town, int map, int[]? openAreas)
    {
        (this.script, this.silhouettes, this.openAreas, plan) = (script, silhouettes, openAreas, script.Map.Plan(map));
        foreach (var element in script.Map.All.Where(element => element.Map == map && town[element].IsShown))
        {
            var look = town.LookOf(element);
            // People are kept apart from things: they crowd each other, but neither block a walk
            // nor hide anybody as cover.
            if (element.IsPerson || element.IsLivingPrize) people.Add((element, town.PlaceOf(element)));
            else if (look is { Kind: LookKind.Picture or LookKind.Puppet, Layer: not PlanLayer.Air })
                things.Add(new(element.Name, look.File, town.PlaceOf(element), look.Scale, script.Map.FootprintOf(look), look.Layer != PlanLayer.Ground));
        }
        // Nobody knows which look of an older item the player has chosen.
        things.AddRange(
            from item in script.Map.Items.Where(item => item.Map == map)
            from look in item.Looks.Where(look => look is { Kind: LookKind.Picture or LookKind.Puppet, Layer: PlanLayer.Standing })
            select new Thing(item.Name, look.File, look.Place, look.Scale, script.Map.FootprintOf(look), true));
        // Obstacles that depend on ruin stand only while their area's look matches. Each area
        // number of the plan needs an "Area.N" element, or this throws.
        var ruined = plan.AreaNumbers.Where(area => town.LookOf(script.Map.Find($"Area.{area}")!).Name == PlanStep.Ruined).ToHashSet();
        things.AddRange(plan.Obstacles.Where(obstacle => obstacle.IsRuined == null || obstacle.IsRuined == ruined.Contains(obstacle.Area))
            .Select(obstacle => new Thing(obstacle.Picture, obstacle.Picture, new(obstacle.Place, 0), obstacle.Scale, obstacle.Footprint, true)));
    }

    static Vector2 Flat(Vector3 tile) => new(tile.X, tile.Y);
    static Vector2 Pixels(Vector3 tile) => MapSpace.ToPixels(tile.X, tile.Y, tile.Z);

    /// <summary>What lies in the way of a walk; null when nothing does.</summary>
    public string? Across(Vector3 from, Vector3 to)
    {
        // Even a walk of no length tests its start. The end is never tested, as i / strides stays
        // below 1: .4 tiles give 3 points, at 0, 1/3 and 2/3 of the way.
        int strides = (int)(Vector3.Distance(from, to) / Stride) + 1;
        return Enumerable.Range(0, strides).Select(i => Under(Flat(Vector3.Lerp(from, to, (float)i / strides)))).FirstOrDefault(name => name != null);
    }

    /// <summary>A bridge carries over what lies below it.</summary>
    string? Under(Vector2 tile)
    {
        // IsOpen is cleared in a copy, so that open things are found too. A single one of them
        // then frees the tile from everything else there.
        var here = things.FindAll(thing => (thing.Footprint with { IsOpen = false }).Blocks(tile - Flat(thing.Place)));
        return here.Exists(thing => thing.Footprint.IsOpen) ? null : here.FirstOrDefault()?.Name;
    }

    /// <summary>Why they can't stand there; null when they can.</summary>
    public string? Objection(MapElement who, Vector3 place)
    {
        if (Under(Flat(place)) is { } thing) return $"stands in '{thing}'";
        if (who.IsLivingPrize && IsOnPath(Flat(place))) return "stands on a path";
        if (IsInMist(Flat(place))) return "stands in an area that is not open yet";
        // If nobody is too near, Find returns a default tuple, whose Who is null, and the pattern
        // fails.
        if (people.Find(other => other.Who != who && AreCrowded(other, (who, place))).Who is { } neighbour) return $"stands too near to '{neighbour.Name}'";
        return Hider(who, place) is { } hider ? $"is hidden behind '{hider}'" : null;
    }

    /// <summary>The nearest place without an objection, as a mark is written.</summary>
    public string Offer(MapElement who, Vector3 place)
    {
        // Counted in steps of .2 tiles, so the search reaches 2 tiles along each axis, beginning
        // with the place itself.
        const int Reach = 10;
        var around =
            from x in Enumerable.Range(-Reach, Reach * 2 + 1)
            from y in Enumerable.Range(-Reach, Reach * 2 + 1)
            orderby x * x + y * y
            select place + new Vector3(x, y, 0) * .2f;
        return around.Where(near => Objection(who, near) == null).Select(near => $"; {near.X:0.##},{near.Y:0.##} is free").FirstOrDefault() ?? "";
    }

    /// <summary>Less than a tile apart, or one covers the other's face.</summary>
    bool AreCrowded((MapElement Who, Vector3 Place) one, (MapElement Who, Vector3 Place) other)
    {
        if (Vector3.Distance(one.Place, other.Place) < Apart) return true;
        var away = Pixels(one.Place) - Pixels(other.Place);
        var (front, back) = away.Y > 0 ? (one.Who, other.Who) : (other.Who, one.Who);
        // Pixel y grows downwards, so the one in front has the larger y. If both are 100 pixels
        // high, they are crowded when less than 44 pixels apart sideways and less than 100 - 40 =
        // 60 in height.
        return Math.Abs(away.X) < PersonHalfWidth * 2 && Math.Abs(away.Y) < HeightOf(front) - HeightOf(back) * .4f;
    }

    /// <summary>
    /// Uses the first look, whichever is shown, and throws if its picture is missing.
    /// </summary>
    float HeightOf(MapElement person) => script.Shelf.Picture(person.Looks[0].File)!.Size.Y * person.Looks[0].Scale * .85f;

    /// <summary>With one foot at least.</summary>
    bool IsOnPath(Vector2 tile) => plan.IsPaved(tile.X - .35, tile.Y + .35) || plan.IsPaved(tile.X + .35, tile.Y - .35);

    /// <summary>
    /// The nine values of i cover the tile and its neighbours, so a place within one tile of an
    /// open area is accepted, and so is paved ground.
    /// </summary>
    bool IsInMist(Vector2 tile) => openAreas != null && !plan.IsPaved(tile.X, tile.Y)
        && Enumerable.Range(0, 9).All(i => !openAreas.Contains(plan.AreaAt(tile.X + i % 3 - 1, tile.Y + i / 3 - 1)));

    /// <summary>The thing that hides most of them, when more than a third is hidden.</summary>
    string? Hider(MapElement who, Vector3 place)
    {
        const int Columns = 3, Rows = 7, Reach = 9;
        var inFront = things.FindAll(thing => thing.Stands && Vector3.Distance(thing.Place, place) < Reach && IsBehind(Flat(place - thing.Place), thing.Footprint));
        float height = HeightOf(who);
        var hiders = Enumerable.Range(0, Columns * Rows)
            .Select(i => Pixels(place) + new Vector2((i % Columns - 1) * PersonHalfWidth, -(i / Columns + .5f) / Rows * height))
            .Select(point => inFront.Find(thing => silhouettes.Covers(thing.Picture, (point - Pixels(thing.Place)) / thing.Scale))).OfType<Thing>().ToList();
        // At least 8 of the 21 points must be covered, since 7 * 3 isn't above 21. Things of the
        // same name count together.
        return hiders.Count * 3 > Columns * Rows ? hiders.CountBy(thing => thing.Name).MaxBy(count => count.Value).Key : null;
    }

    /// <summary>
    /// Places with larger x and y are nearer to the camera. With To at (2, 2), somebody at (1, -1)
    /// is behind, but not at (2.5, -1). A small thing is divided along the diagonal through its own
    /// place instead.
    /// </summary>
    static bool IsBehind(Vector2 away, Footprint print) =>
        !print.IsOpen && (print.To.X + print.To.Y < 1 ? away.X + away.Y < 0 : away.X < print.To.X && away.Y < print.To.Y);
}
