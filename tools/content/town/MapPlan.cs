using System.Numerics;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Wemble.ContentBuilder;

/// <summary>The plan of one map, as written in town.json or lakeside.json. content/town/README.md explains its members.</summary>
sealed class MapPlan
{
    static readonly JsonSerializerOptions jsonOptions = new()
    {
        ReadCommentHandling = JsonCommentHandling.Skip,
        PropertyNameCaseInsensitive = true,
        RespectRequiredConstructorParameters = true,
        UnmappedMemberHandling = JsonUnmappedMemberHandling.Disallow,
        Converters = { new JsonStringEnumConverter() },
    };

    Paving? paving;

    public required int Map { get; init; }

    /// <summary>The part of the map that has ground: left, top, right and bottom, in pixels from tile (0, 0).</summary>
    public required int[] Painted { get; init; }

    /// <summary>The rectangle in which the middle of the view always stays, written like <see cref="Painted"/>.</summary>
    public required int[] View { get; init; }

    /// <summary>The rectangles of the areas: the area's number, then left, top, right and bottom in tiles.</summary>
    public required int[][] Areas { get; init; }
    public required PlanThing[] Things { get; init; }

    /// <summary>The names of things that belong to the ground of their area. They are no elements of their own.</summary>
    public string[] Scenery { get; init; } = [];

    /// <summary>The names of things that players won in older events.</summary>
    public string[] Items { get; init; } = [];

    /// <summary>The names of things whose looks the player chooses.</summary>
    public string[] Picked { get; init; } = [];
    public WeakThing[] Weak { get; init; } = [];

    /// <summary>The names of things that move about a little while no scene is playing.</summary>
    public string[] Roaming { get; init; } = [];

    /// <summary>The names of the signposts that lead to another map, with the number of that map.</summary>
    public Dictionary<string, int> Signposts { get; init; } = [];

    /// <summary>
    /// The rectangles of the paths: left, top, right and bottom in tiles. With a fifth number, their corners are rounded.
    /// </summary>
    public int[][] Paths { get; init; } = [];
    public PlanChannel[] Channels { get; init; } = [];

    [JsonIgnore] public string File { get; private set; } = "";

    /// <summary>The scenery that blocks the way: hedges, walls, homes, trees, the mill race. Elements aren't listed here.</summary>
    [JsonIgnore] public List<Obstacle> Obstacles { get; } = [];

    public IEnumerable<int> AreaNumbers => Areas.Select(area => area[0]).Distinct().Order();

    /// <summary>Whether a thing has an element of its own. Scenery and mist are parts of their area.</summary>
    public bool HasOwnElement(PlanThing thing) => !Scenery.Contains(thing.Name) && !thing.IsMist;

    /// <returns>The area to which a place belongs. 0 for the land behind the garden's old walls.</returns>
    public int AreaAt(double x, double y) => Array.Find(Areas, area => x >= area[1] && y >= area[2] && x < area[3] && y < area[4])?[0] ?? 0;

    /// <summary>Whether a place lies behind the garden's old walls.</summary>
    public bool IsBehindWalls(double x, double y) => AreaAt(x, y) == 0;

    /// <summary>
    /// Like <see cref="AreaAt"/>, but the land behind the walls belongs to the nearest area, because it turns green together with that
    /// area. Lanes get no such land.
    /// </summary>
    public int NearestArea(double x, double y)
    {
        const int MaxLaneWidth = 2;
        int area = AreaAt(x, y);
        if (area != 0) return area;
        var place = new Vector2((float)x, (float)y);
        // A rectangle in the list holds the area's number, left, top, right and bottom.
        int[] nearest = Areas.Where(rectangle => !IsLane(rectangle)).MinBy(DistanceTo)!;
        return nearest[0];

        static bool IsLane(int[] rectangle)
        {
            int left = rectangle[1], top = rectangle[2], right = rectangle[3], bottom = rectangle[4];
            return Math.Min(right - left, bottom - top) <= MaxLaneWidth;
        }

        float DistanceTo(int[] rectangle)
        {
            Vector2 upperLeft = new(rectangle[1], rectangle[2]), lowerRight = new(rectangle[3], rectangle[4]);
            return Vector2.Distance(place, Vector2.Clamp(place, upperLeft, lowerRight));
        }
    }

    public bool IsPaved(double x, double y)
    {
        paving ??= new(Paths, isDry: false);
        return paving.IsPaved((int)Math.Floor(x), (int)Math.Floor(y));
    }

    /// <returns>Null if the file can't be read. That is reported as a mistake.</returns>
    public static MapPlan? Read(BuildContext context, string file)
    {
        try
        {
            var plan = JsonSerializer.Deserialize<MapPlan>(context.Read(file), jsonOptions)!;
            plan.File = file;
            return plan;
        }
        catch (JsonException e)
        {
            int line = (int)(e.LineNumber ?? 0) + 1;  // the exception counts lines from 0
            context.AddMistake(file, line, e.Message);
            return null;
        }
    }
}

/// <summary>A line of the plan: one look of a thing, or a piece of scenery.</summary>
/// <param name="Z">Its height above the ground, in tiles.</param>
/// <param name="Depth">Draws it as if it stood this many tiles nearer to the camera.</param>
/// <param name="Puppet">True if the file is a puppet, not a picture.</param>
sealed record PlanThing(string Name, string File, float X, float Y, PlanState State, int Area = 0, string? Look = null,
    PlanLayer Layer = PlanLayer.Standing, float Z = 0, float Depth = 0, float Scale = 1, bool Flip = false, bool Puppet = false,
    string Skin = "", bool Floats = false)
{
    /// <summary>Mist covers an area until it opens. Nothing else is shown only so long.</summary>
    public bool IsMist => State == PlanState.Closed;
}

/// <summary>When a picture of the plan is shown.</summary>
enum PlanState
{
    Always,

    /// <summary>Until the thing, or the area of a piece of scenery, is restored.</summary>
    Ruined,

    /// <summary>After the thing, or the area of a piece of scenery, has been restored.</summary>
    Restored,

    /// <summary>Until the area opens. This is the mist.</summary>
    Closed,

    /// <summary>When a scene has shown it. It is loaded together with its area.</summary>
    Found,

    /// <summary>When a scene has shown it. It isn't loaded together with an area.</summary>
    Scene,

    /// <summary>When the player has won it.</summary>
    Prize,
}

/// <summary>
/// Where a picture is drawn. Walls, windows and roof are the parts of one house. Things on the layer Above cover even the mist.
/// </summary>
enum PlanLayer { Standing, Ground, Outside, Air, Walls, Windows, Roof, Above }

/// <summary>A straight water channel of several pieces.</summary>
/// <param name="File">
/// The picture of a piece. If its name ends with "-x", the channel runs along the x axis, otherwise along the y axis.
/// </param>
sealed record PlanChannel(string File, float X, float Y, int Pieces)
{
    /// <summary>The places of the pieces, in tiles.</summary>
    public IEnumerable<Vector2> Places
    {
        get
        {
            bool isAlongX = File.EndsWith("-x", StringComparison.Ordinal);
            return Enumerable.Range(0, Pieces).Select(i => isAlongX ? new Vector2(X + i, Y) : new(X, Y + i));
        }
    }
}

/// <summary>A thing that is only shown while another thing has a certain look.</summary>
/// <param name="To">The name of the other thing.</param>
sealed record WeakThing(string Name, string To, string Look);

/// <param name="Place">In tiles.</param>
/// <param name="IsRuined">True if it only stands in the ruined area, false if only in the restored one, null if always.</param>
sealed record Obstacle(string Picture, Vector2 Place, float Scale, Footprint Footprint, int Area, bool? IsRuined);
