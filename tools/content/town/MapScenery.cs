using System.Numerics;
using System.Text;

namespace Wemble.ContentBuilder;

/// <summary>
/// Writes what each look of each element consists of: its pictures or its puppet, their places, and the ground below them.
/// </summary>
sealed class MapScenery(BuildContext context, MapElements maps, ArtIndex art)
{
    /// <summary>The size of the pictures that stand in for a whole area until it is loaded.</summary>
    const float PlaceholderScale = .3f;

    readonly GroundPainter ground = new(context);

    /// <returns>The key under which the game finds a look. Looks are counted from 1.</returns>
    public static string KeyOf(MapElement element, int lookNumber) => $"{element.Name}/{lookNumber}";

    public object Describe() => new
    {
        Painted = maps.Plans.ToDictionary(plan => plan.Map, plan => plan.Painted),
        Looks = maps.Elements.Concat(maps.OldEventItems)
            .SelectMany(element => element.Looks.Select((look, i) => (Key: KeyOf(element, i + 1), Look: DescribeLook(element, look))))
            .ToDictionary(),
    };

    object DescribeLook(MapElement element, ElementLook look)
    {
        var plan = maps.Plan(element.Map);
        bool isRuined = look.Name == PlanStep.Ruined;
        bool isChoice = element.PlayerPicksLook && !isRuined;

        // The elements of an area are named after it, like "Mist.3".
        bool isNamedAfterArea = look.Kind is LookKind.Area or LookKind.Placeholder or LookKind.Mist;
        int area = isNamedAfterArea ? int.Parse(element.Name.Split('.')[1]) : plan.NearestArea(look.Place.X, look.Place.Y);
        bool hasGround = look.Kind is LookKind.Area or LookKind.Placeholder;
        return new
        {
            Kind = look.Kind.ToString(), look.Name, look.Place, Area = area,
            Burst = look.Kind == LookKind.Burst ? look.File : "",
            Moves = element.Pace > 0, element.WalkRate, element.Speaks, element.IsPerson, element.IsPrize, IsLook = isChoice,
            HasTouchAction = isChoice || element.IsPointedAt || plan.Signposts.ContainsKey(element.Name),
            Ground = hasGround ? ground.Paint(plan, area, isRuined) : [],
            Flat = look.Kind switch
            {
                LookKind.Area => FlowersAndOutside(plan, area, isRuined),
                LookKind.Placeholder => [.. OutsideOf(plan, area, isRuined), DrawPlaceholder(plan, area)],
                LookKind.Channel => ChannelPictures(plan, look.Name),
                LookKind.Picture when isRuined => BareEarthBelow(look, plan),
                _ => [],
            },
            Things = (look.Kind switch
            {
                LookKind.Picture or LookKind.Puppet => [look],
                LookKind.Area => SceneryOf(plan, area, isRuined).Where(thing => thing.Layer != PlanLayer.Outside).Select(PlanStep.LookOf),
                LookKind.Mist => plan.Things.Where(thing => thing.Area == area && thing.IsMist).Select(PlanStep.LookOf),
                _ => [],
            }).Select(DescribeThing),
        };
    }

    /// <returns>A picture or a puppet, as the game reads it from the scenery file.</returns>
    object DescribeThing(ElementLook look)
    {
        var footprint = maps.FootprintOf(look);
        bool isPuppet = look.Kind == LookKind.Puppet;
        return new
        {
            look.File,
            IsPuppet = isPuppet,
            look.Skin,
            look.Place,
            look.Scale,
            look.Flip,
            look.Depth,
            look.Floats,
            Layer = look.Layer.ToString(),
            footprint.From,
            footprint.To,
            IsOpen = footprint.CanBeStoodOn,
            Parts = isPuppet ? [] : art.Picture(look.File)?.Parts ?? [],
        };
    }

    /// <summary>The scenery that stands in an area, either while it is ruined or when it is restored.</summary>
    static IEnumerable<PlanThing> SceneryOf(MapPlan plan, int area, bool isRuined)
    {
        var state = isRuined ? PlanState.Ruined : PlanState.Restored;
        return
            from thing in plan.Things
            where plan.Scenery.Contains(thing.Name)
            let areaOfThing = thing.Area == 0 ? plan.NearestArea(thing.X, thing.Y) : thing.Area
            where areaOfThing == area && (thing.State == PlanState.Always || thing.State == state)
            select thing;
    }

    /// <summary>The flowers in the lawn of an area, and the scenery behind the old walls.</summary>
    IEnumerable<FlatPicture> FlowersAndOutside(MapPlan plan, int area, bool isRuined)
    {
        const int reach = 70;  // from tile (0, 0), in tiles
        var paving = new Paving(plan.Paths, isRuined);
        var flowers =
            from y in Enumerable.Range(-reach, reach * 2)
            from x in Enumerable.Range(-reach, reach * 2)
            where paving.HasFlowers(x, y) && IsTileOnPaintedGround(plan, x, y)
            let tileMiddle = new Vector2(x + .5f, y + .5f)
            where plan.NearestArea(tileMiddle.X, tileMiddle.Y) == area  // flowers behind the old walls are drawn with the nearest area
            select FlatAt("ground-flowers", tileMiddle.X, tileMiddle.Y) with { IsHazy = plan.IsBehindWalls(tileMiddle.X, tileMiddle.Y) };
        return flowers.Concat(OutsideOf(plan, area, isRuined));
    }

    /// <summary>
    /// The part of an area's scenery that stands behind the old walls. It is drawn flat and without moving parts, because nobody walks
    /// there.
    /// </summary>
    IEnumerable<FlatPicture> OutsideOf(MapPlan plan, int area, bool isRuined)
    {
        const int maxDistance = 220;  // in pixels: a thing beside the painted ground can still reach into it
        return
            from thing in SceneryOf(plan, area, isRuined)
            where thing.Layer == PlanLayer.Outside && IsOnPaintedGround(plan, MapSpace.ToPixels(thing.X, thing.Y), maxDistance)
            orderby thing.X + thing.Y  // from the back to the front
            select FlatAt(PictureWithoutParts(thing.File), thing.X, thing.Y) with { Scale = thing.Scale, IsHazy = true };
    }

    /// <returns>The name of the picture. If it has moving parts, of the piece without them.</returns>
    string PictureWithoutParts(string picture) => art.Picture(picture) is { Parts.Length: > 0 } ? $"{picture}#rest" : picture;

    /// <summary>Whether a point lies on the painted ground, or near enough that a thing standing there reaches into it.</summary>
    /// <param name="maxDistance">In pixels, to the left and right. Below the ground it is doubled, because things reach upwards.</param>
    static bool IsOnPaintedGround(MapPlan plan, Vector2 point, int maxDistance)
    {
        int left = plan.Painted[0], top = plan.Painted[1], right = plan.Painted[2], bottom = plan.Painted[3];
        return point.X > left - maxDistance && point.Y > top && point.X < right + maxDistance && point.Y < bottom + maxDistance * 2;
    }

    static bool IsTileOnPaintedGround(MapPlan plan, int x, int y) => IsOnPaintedGround(plan, MapSpace.ToPixels(x, y), maxDistance: 0);

    static FlatPicture FlatAt(string picture, float x, float y)
    {
        var pixels = MapSpace.ToPixels(x, y);
        return new(picture, pixels.X, pixels.Y);
    }

    /// <summary>Puts a patch of bare earth below a large ruin, so that the ruin never stands on fresh grass.</summary>
    IEnumerable<FlatPicture> BareEarthBelow(ElementLook ruin, MapPlan plan)
    {
        const float patchWidth = 4.6f;  // in tiles
        var footprint = maps.FootprintOf(ruin);
        var size = footprint.To - footprint.From;
        bool isSmall = Math.Min(size.X, size.Y) < 1;
        if (isSmall || ruin.Layer != PlanLayer.Standing || plan.IsPaved(ruin.Place.X, ruin.Place.Y)) return [];
        float ruinWidth = size.X + size.Y;  // the player looks at a corner of the ruin, and sees two sides next to each other
        return [FlatAt("ground-patch", ruin.Place.X, ruin.Place.Y) with { Scale = ruinWidth / patchWidth }];
    }

    /// <summary>The pieces of the water channels.</summary>
    /// <param name="look">
    /// "dry", "garden" if there is water up to the hedges around the garden, "town" if there is water everywhere.
    /// </param>
    static IEnumerable<FlatPicture> ChannelPictures(MapPlan plan, string look)
    {
        const float gardenEnd = 14;  // the hedges around the garden stand at this tile, along x and along y
        foreach (var channel in plan.Channels)
        {
            foreach (var place in channel.Places)
            {
                bool isInGarden = place.X < gardenEnd && place.Y < gardenEnd;
                bool hasWater = look == "town" || look == "garden" && isInGarden;
                // Where a lane crosses the channel, there is a cover. It has no dry picture, so without water nothing is drawn there.
                bool isCover = channel.File.Contains("-cover-", StringComparison.Ordinal);
                if (hasWater) yield return FlatAt(channel.File, place.X, place.Y);
                else if (!isCover) yield return FlatAt($"{channel.File}-dry", place.X, place.Y);
            }
        }
    }

    /// <summary>
    /// Draws everything that stands in an area at the start of the story, except for puppets, as one small picture. The game shows it until
    /// the area is loaded.
    /// </summary>
    FlatPicture DrawPlaceholder(MapPlan plan, int area)
    {
        var svgOfThings = new StringBuilder();
        Vector2 upperLeft = new(float.MaxValue), lowerRight = new(float.MinValue);
        var things = plan.Things
            .Where(thing => thing.Area == area && !thing.Puppet)
            .Where(thing => thing.State is PlanState.Ruined or PlanState.Always);

        // From the back to the front. What lies on the ground comes first.
        foreach (var thing in things.OrderBy(thing => thing.Layer == PlanLayer.Ground ? float.MinValue : thing.X + thing.Y + thing.Depth))
        {
            var picture = art.Picture(thing.File);
            if (picture == null) continue;
            var corner = MapSpace.ToPixels(thing.X, thing.Y, thing.Z) - picture.Anchor * thing.Scale;
            var size = picture.Size * thing.Scale;
            upperLeft = Vector2.Min(upperLeft, corner);
            lowerRight = Vector2.Max(lowerRight, corner + size);
            svgOfThings.Append($"<use href=\"picture:{thing.File}\" x=\"{corner.X:0.#}\" y=\"{corner.Y:0.#}\" ")
                .Append($"width=\"{size.X:0.#}\" height=\"{size.Y:0.#}\"/>");
        }
        var wholeSize = lowerRight - upperLeft;
        var smallSize = wholeSize * PlaceholderScale;

        // The drawing has the same coordinates as the map, so its anchor is the map's point (0, 0).
        string svg = $"<svg xmlns=\"http://www.w3.org/2000/svg\" width=\"{smallSize.X:0.##}\" height=\"{smallSize.Y:0.##}\" "
            + $"viewBox=\"{upperLeft.X:0.#} {upperLeft.Y:0.#} {wholeSize.X:0.#} {wholeSize.Y:0.#}\" data-anchor=\"0 0\">"
            + $"{svgOfThings}</svg>";
        string name = $"stand-in-{area}";

        // The game reads many pictures of a group at once. This picture is shown together with the ground, so both are in the same group.
        string group = plan.Map == Script.Lakeside ? "lakeside" : "ground-dry";  // the town is dry at the start of the story
        context.Shared<PictureJobs>().Add(new(name, group, svg, plan.File));
        return new(name, X: 0, Y: 0, Scale: 1 / PlaceholderScale);
    }
}
