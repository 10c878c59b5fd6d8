using System.Numerics;

namespace Wemble.ContentBuilder;

/// <summary>
/// Tells whether a person can stand at a place of a map at one moment of the story, and whether the player can see them there.
/// </summary>
sealed class PlaceChecker
{
    // In tiles: how closely a way is checked, and how far apart two people must stand.
    const float CheckInterval = .15f, MinDistance = .99f;

    // In pixels.
    const float HalfPersonWidth = 22;

    readonly Script script;
    readonly Silhouettes silhouettes;
    readonly MapPlan plan;
    readonly int[]? openAreas;
    readonly List<Thing> things = [];
    readonly List<(MapElement Element, Vector3 Place)> people = [];

    /// <param name="IsUpright">False for things that lie flat on the ground. They can't hide anybody.</param>
    sealed record Thing(string Name, string Picture, Vector3 Place, float Scale, Footprint Footprint, bool IsUpright);

    /// <param name="town">What is shown on the maps at this moment, and where.</param>
    /// <param name="openAreas">The areas that the player has opened. Null if all are open.</param>
    public PlaceChecker(Script script, Silhouettes silhouettes, TownState town, int map, int[]? openAreas)
    {
        this.script = script;
        this.silhouettes = silhouettes;
        this.openAreas = openAreas;
        plan = script.Maps.Plan(map);
        foreach (var element in script.Maps.Elements.Where(element => element.Map == map && town[element].IsShown))
        {
            var look = town.LookOf(element);
            var place = town.PlaceOf(element);
            if (element.IsPerson || element.IsMovingPrize)
            {
                people.Add((element, place));
            }
            else if (look is { Kind: LookKind.Picture or LookKind.Puppet, Layer: not PlanLayer.Air })
            {
                bool isUpright = look.Layer != PlanLayer.Ground;
                things.Add(new(element.Name, look.File, place, look.Scale, script.Maps.FootprintOf(look), isUpright));
            }
        }

        // The builder can't know which look the player has chosen for an older item, so all of them are in the way.
        things.AddRange(
            from item in script.Maps.OldEventItems.Where(item => item.Map == map)
            from look in item.Looks.Where(look => look is { Kind: LookKind.Picture or LookKind.Puppet, Layer: PlanLayer.Standing })
            select new Thing(item.Name, look.File, look.Place, look.Scale, script.Maps.FootprintOf(look), IsUpright: true));

        // Scenery: some of it stands only in a ruined area, or only in a restored one.
        bool IsRuined(int area) => town.LookOf(script.Maps.Find($"Area.{area}")!).Name == PlanStep.Ruined;
        var ruinedAreas = plan.AreaNumbers.Where(IsRuined).ToHashSet();
        things.AddRange(
            from obstacle in plan.Obstacles
            where obstacle.IsRuined == null || obstacle.IsRuined == ruinedAreas.Contains(obstacle.Area)
            let place = new Vector3(obstacle.Place, 0)
            select new Thing(obstacle.Picture, obstacle.Picture, place, obstacle.Scale, obstacle.Footprint, IsUpright: true));
    }

    static Vector2 WithoutHeight(Vector3 tile) => new(tile.X, tile.Y);
    static Vector2 ToPixels(Vector3 tile) => MapSpace.ToPixels(tile.X, tile.Y, tile.Z);

    /// <summary>Checks the straight way between two places.</summary>
    /// <returns>The name of the first thing that blocks the way. Null if the way is free.</returns>
    public string? FindObstacleBetween(Vector3 from, Vector3 to)
    {
        int checks = (int)(Vector3.Distance(from, to) / CheckInterval) + 1;
        for (int i = 0; i < checks; i++)
        {
            float partOfWay = (float)i / checks;  // never 1: the person will stand at the end, and FindProblem checks that place
            var place = Vector3.Lerp(from, to, partOfWay);
            string? obstacle = FindObstacleAt(WithoutHeight(place));
            if (obstacle != null) return obstacle;
        }
        return null;
    }

    /// <returns>Null if nothing stands there, or if there is a bridge over it.</returns>
    string? FindObstacleAt(Vector2 tile)
    {
        var thingsHere = things.FindAll(thing => thing.Footprint.Contains(tile - WithoutHeight(thing.Place)));
        if (thingsHere.Exists(thing => thing.Footprint.CanBeStoodOn)) return null;
        return thingsHere.FirstOrDefault()?.Name;
    }

    /// <returns>Why this person can't stand at this place, as the end of a sentence. Null if they can.</returns>
    public string? FindProblem(MapElement person, Vector3 place)
    {
        var tile = WithoutHeight(place);
        string? obstacle = FindObstacleAt(tile);
        if (obstacle != null) return $"stands in '{obstacle}'";
        if (person.IsMovingPrize && IsOnPath(tile)) return "stands on a path";  // won animals must keep off the paths
        if (IsInClosedArea(tile)) return "stands in an area that is not open yet";
        var (neighbour, _) = people.Find(other => other.Element != person && AreTooClose(other, (person, place)));  // null: nobody
        if (neighbour != null) return $"stands too near to '{neighbour.Name}'";
        string? cover = FindCover(person, place);
        return cover != null ? $"is hidden behind '{cover}'" : null;
    }

    /// <returns>The nearest place where this person can stand, as an ending for an error message. Empty if there is none nearby.</returns>
    public string SuggestPlace(MapElement person, Vector3 place)
    {
        const int MaxSteps = 10;  // in each direction
        const float StepLength = .2f;  // in tiles
        var nearbyPlaces =
            from x in Enumerable.Range(-MaxSteps, MaxSteps * 2 + 1)
            from y in Enumerable.Range(-MaxSteps, MaxSteps * 2 + 1)
            orderby x * x + y * y  // the nearest places first
            select place + new Vector3(x, y, 0) * StepLength;
        foreach (var nearby in nearbyPlaces)
        {
            if (FindProblem(person, nearby) == null) return $"; {nearby.X:0.##},{nearby.Y:0.##} is free";
        }
        return "";
    }

    /// <summary>Whether two people stand less than a tile apart, or one of them covers the other's face.</summary>
    bool AreTooClose((MapElement Element, Vector3 Place) one, (MapElement Element, Vector3 Place) other)
    {
        if (Vector3.Distance(one.Place, other.Place) < MinDistance) return true;
        var distance = ToPixels(one.Place) - ToPixels(other.Place);
        // The person in front stands lower on the screen, where y is larger.
        var (front, back) = distance.Y > 0 ? (one.Element, other.Element) : (other.Element, one.Element);
        if (Math.Abs(distance.X) >= HalfPersonWidth * 2) return false;  // they stand side by side

        // The face of the person at the back is free if it begins above the head of the person in front:
        // if the distance between their feet, plus the height below the face, is at least the height of the person in front.
        const float PartBelowFace = .4f;  // of a person's height
        float heightBelowFace = HeightOf(back) * PartBelowFace;
        float distanceForFreeFace = HeightOf(front) - heightBelowFace;
        return Math.Abs(distance.Y) < distanceForFreeFace;
    }

    /// <summary>In pixels. The picture is a little higher than the person.</summary>
    float HeightOf(MapElement person) => script.Art.Picture(person.Looks[0].File)!.Size.Y * person.Looks[0].Scale * .85f;

    /// <summary>Whether at least one foot stands on a path.</summary>
    bool IsOnPath(Vector2 tile) => plan.IsPaved(tile.X - .35, tile.Y + .35) || plan.IsPaved(tile.X + .35, tile.Y - .35);

    /// <summary>Paths, and places at most one tile away from an open area, don't count as closed.</summary>
    bool IsInClosedArea(Vector2 tile)
    {
        if (openAreas == null) return false;  // all areas are open
        if (plan.IsPaved(tile.X, tile.Y)) return false;
        for (int x = -1; x <= 1; x++)
        {
            for (int y = -1; y <= 1; y++)
            {
                if (openAreas.Contains(plan.AreaAt(tile.X + x, tile.Y + y))) return false;
            }
        }
        return true;
    }

    /// <returns>
    /// The thing that hides more of the person than any other thing does. Null if no more than a third of the person is hidden.
    /// </returns>
    string? FindCover(MapElement person, Vector3 place)
    {
        const int Columns = 3, Rows = 7;
        const int MaxDistance = 9;  // in tiles
        var thingsInFront = things.FindAll(IsInFront);

        // Check for each of some points, spread over the person's body, which thing covers it.
        float height = HeightOf(person);
        var covers = new List<Thing>();
        for (int row = 0; row < Rows; row++)
        {
            for (int column = 0; column < Columns; column++)
            {
                var fromFeet = new Vector2((column - 1) * HalfPersonWidth, -(row + .5f) / Rows * height);
                var point = ToPixels(place) + fromFeet;
                var cover = thingsInFront.Find(thing => Covers(thing, point));
                if (cover != null) covers.Add(cover);
            }
        }
        bool isAThirdHidden = covers.Count * 3 > Columns * Rows;
        if (!isAThirdHidden) return null;
        return covers.CountBy(thing => thing.Name).MaxBy(count => count.Value).Key;

        bool IsInFront(Thing thing)
        {
            if (!thing.IsUpright) return false;
            bool isNear = Vector3.Distance(thing.Place, place) < MaxDistance;
            var personFromThing = WithoutHeight(place - thing.Place);
            return isNear && IsBehind(personFromThing, thing.Footprint);
        }

        bool Covers(Thing thing, Vector2 point)
        {
            var fromThing = point - ToPixels(thing.Place);
            var pointInPicture = fromThing / thing.Scale;  // the thing may be drawn larger or smaller than its picture
            return silhouettes.Covers(thing.Picture, pointInPicture);
        }
    }

    /// <summary>Whether a place lies behind a thing, as the camera sees it.</summary>
    /// <param name="fromThing">The way from the thing to the place, in tiles.</param>
    static bool IsBehind(Vector2 fromThing, Footprint footprint)
    {
        if (footprint.CanBeStoodOn) return false;
        // The larger x and y are, the nearer a place is to the camera. Beyond the thing's largest x or y, a place is in front of it.
        bool isSmall = footprint.To.X + footprint.To.Y < 1;
        if (isSmall) return fromThing.X + fromThing.Y < 0;
        return fromThing.X < footprint.To.X && fromThing.Y < footprint.To.Y;
    }
}
