using System.Numerics;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Wemble.ContentBuilder;

/// <summary>One map as people write it: content/town/README.md tells how.</summary>
sealed class MapPlan
{
    static readonly JsonSerializerOptions json = new()
    {
        ReadCommentHandling = JsonCommentHandling.Skip, PropertyNameCaseInsensitive = true, RespectRequiredConstructorParameters = true,
        UnmappedMemberHandling = JsonUnmappedMemberHandling.Disallow, Converters = { new JsonStringEnumConverter() },
    };

    Paving? paving;

    public required int Map { get; init; }
    public required int[] Painted { get; init; }
    public required int[] View { get; init; }
    public required int[][] Areas { get; init; }
    public required PlanThing[] Things { get; init; }
    public string[] Scenery { get; init; } = [];

    /// <summary>Drawn like elements, but shown by the older items.</summary>
    public string[] Items { get; init; } = [];
    public string[] Picked { get; init; } = [];
    public WeakThing[] Weak { get; init; } = [];
    public string[] Roaming { get; init; } = [];
    public Dictionary<string, int> Signposts { get; init; } = [];
    public int[][] Paths { get; init; } = [];
    public PlanChannel[] Channels { get; init; } = [];

    [JsonIgnore] public string File { get; private set; } = "";

    /// <summary>What nobody walks through, but for the elements: hedges, walls, homes, trees, the mill race.</summary>
    [JsonIgnore] public List<Obstacle> Obstacles { get; } = [];

    public IEnumerable<int> AreaNumbers => Areas.Select(a => a[0]).Distinct().Order();

    /// <summary>0: behind the old walls.</summary>
    public int AreaAt(double x, double y) => Array.Find(Areas, a => x >= a[1] && y >= a[2] && x < a[3] && y < a[4])?[0] ?? 0;

    /// <summary>The land behind the walls turns green with the area on their other side; lanes that end there take none of it.</summary>
    public int OwnerOf(double x, double y)
    {
        int area = AreaAt(x, y);
        if (area != 0) return area;
        var nearest = new Vector2((float)x, (float)y);
        return Areas.Where(a => Math.Min(a[3] - a[1], a[4] - a[2]) > 2)
            .MinBy(a => Vector2.Distance(nearest, Vector2.Clamp(nearest, new(a[1], a[2]), new(a[3], a[4]))))![0];
    }

    public bool IsPaved(double x, double y) => !(paving ??= new(Paths, isDry: false)).IsOpen((int)Math.Floor(x), (int)Math.Floor(y));

    public static MapPlan? Read(BuildContext context, string file)
    {
        try
        {
            var plan = JsonSerializer.Deserialize<MapPlan>(context.Read(file), json)!;
            plan.File = file;
            return plan;
        }
        catch (JsonException e)
        {
            context.AddMistake(file, (int)(e.LineNumber ?? 0) + 1, e.Message);
            return null;
        }
    }
}

/// <summary>A line of the plan: one picture of a thing, or of an area's scenery.</summary>
/// <param name="Z">Its height above the ground, in tiles.</param>
/// <param name="Depth">Draws it before others that stand at the same place.</param>
/// <param name="Puppet">The file is a puppet, not a picture.</param>
sealed record PlanThing(string Name, string File, float X, float Y, PlanState State, int Area = 0, string? Look = null,
    PlanLayer Layer = PlanLayer.Standing, float Z = 0, float Depth = 0, float Scale = 1, bool Flip = false, bool Puppet = false,
    string Skin = "", bool Floats = false);

/// <summary>When a picture shows: before or after the repair, until its area opens, once it was found, in a scene alone, once it was won.</summary>
enum PlanState { Always, Ruined, Restored, Closed, Found, Scene, Prize }

/// <summary>Walls, windows and roof are one house. Above is for what covers even the mist.</summary>
enum PlanLayer { Standing, Ground, Outside, Air, Walls, Windows, Roof, Above }

sealed record PlanChannel(string File, float X, float Y, int Pieces)
{
    public IEnumerable<Vector2> Places =>
        Enumerable.Range(0, Pieces).Select(i => File.EndsWith("-x", StringComparison.Ordinal) ? new Vector2(X + i, Y) : new(X, Y + i));
}

sealed record WeakThing(string Name, string To, string Look);

/// <param name="Place">In tiles.</param>
/// <param name="IsRuined">It is there only while its area is ruined, or only afterwards; null: always.</param>
sealed record Obstacle(string Picture, Vector2 Place, float Scale, Footprint Footprint, int Area, bool? IsRuined);
