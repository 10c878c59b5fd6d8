using System.Numerics;
using System.Text.Json.Nodes;

namespace Wemble.ContentBuilder;

/// <summary>One step: what the game reads of it, and what the checks need to know.</summary>
sealed class Beat(Line line)
{
    readonly HashSet<string> taken = [];

    public Line Line { get; } = line;

    /// <summary>Under the names of the game's <c>Step</c>.</summary>
    public JsonObject Fields { get; } = new() { ["Id"] = line.Number };
    public List<Cue> Cues { get; } = [];

    /// <summary>At reading pace.</summary>
    public float Seconds { get; private set; }

    /// <summary>What the camera shows at its end; null before the scene has said.</summary>
    public Shot? Shot { get; set; }

    /// <summary>The dark or a close-up hides the town.</summary>
    public bool IsCovered { get; set; }

    public void LastsTo(float seconds) => Seconds = Math.Max(Seconds, seconds);

    /// <summary>False when the step has one of that kind already.</summary>
    public bool Take(string kind) => taken.Add(kind);
    public bool Has(string kind) => taken.Contains(kind);

    public void Set(params ReadOnlySpan<(string Field, JsonNode? Value)> values)
    {
        foreach (var (field, value) in values) Fields[field] = value;
    }

    public void Add(string list, JsonNode item) => (Fields[list] ??= new JsonArray()).AsArray().Add(item);

    public static JsonObject Vector(Vector3 v) => new() { ["X"] = MathF.Round(v.X, 3), ["Y"] = MathF.Round(v.Y, 3), ["Z"] = MathF.Round(v.Z, 3) };
}

enum CueKind { Put, Walk, Turn, Act, Show, Hide, Set, Pick, Bubble, Name, Words }

/// <summary>Something that a line does to the town, or counts on.</summary>
/// <param name="At">Seconds into its step.</param>
sealed record Cue(Line Line, CueKind Kind, MapElement? Element, float At = 0)
{
    public Vector3 From { get; init; }
    public Vector3 To { get; init; }

    /// <summary>The walk says where it begins, wherever they were.</summary>
    public bool HasOwnStart { get; init; }

    /// <summary>They may stand in things and behind them.</summary>
    public bool Through { get; init; }
    public int Look { get; init; }

    /// <summary>The name that is asked for or spoken: <c>$Cat</c>, <c>$User</c>.</summary>
    public string Name { get; init; } = "";

    public bool Moves => Kind is CueKind.Put or CueKind.Walk or CueKind.Turn;
}

/// <param name="Middle">What the camera stands over: tile x, tile y, height.</param>
/// <param name="Size">Half the view's height, in the world's units.</param>
readonly record struct Shot(Vector3 Middle, float Size)
{
    // The camera looks so many pixels above the point that it stands over.
    const float Above = 80, Wide = 16 / 9f, Margin = 30;

    public bool Shows(Vector3 tile)
    {
        var away = MapSpace.ToPixels(tile.X, tile.Y, tile.Z) - MapSpace.ToPixels(Middle.X, Middle.Y, Middle.Z) + new Vector2(0, Above);
        float half = Size * MapSpace.PixelsPerUnit;
        return Math.Abs(away.X) < half * Wide - Margin && away.Y < half && away.Y > Margin - half;
    }
}
