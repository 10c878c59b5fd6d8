using System.Numerics;
using System.Text.Json.Nodes;

namespace Wemble.ContentBuilder;

/// <summary>
/// One step of a scene while it is built: the data that the game reads, and what the builder's checks need to know about it.
/// </summary>
/// <param name="line">The line of the script that begins the step.</param>
sealed class StepDraft(Line line)
{
    /// <summary>The kinds of parts that this step has, like "camera" or "sound". Of most kinds, a step can have only one part.</summary>
    readonly HashSet<string> partKinds = [];

    public Line Line { get; } = line;

    /// <summary>The step as the game reads it. The names are those of the game's class <c>Step</c>.</summary>
    public JsonObject Fields { get; } = new() { ["Id"] = line.Number };
    public List<Cue> Cues { get; } = [];

    /// <summary>How long the step lasts if the player reads its texts at a usual pace.</summary>
    public float Seconds { get; private set; }

    /// <summary>What the camera shows at the end of the step. Null if the scene hasn't moved the camera yet.</summary>
    public Shot? Shot { get; set; }

    /// <summary>True if the town can't be seen, because the screen is dark or shows a close-up picture.</summary>
    public bool IsTownHidden { get; set; }

    /// <summary>Makes the step last at least this long.</summary>
    public void ExtendTo(float seconds) => Seconds = Math.Max(Seconds, seconds);

    /// <summary>Notes that the step has a part of this kind, like a camera move.</summary>
    /// <returns>False if the step had one already.</returns>
    public bool AddPart(string kind) => partKinds.Add(kind);
    public bool HasPart(string kind) => partKinds.Contains(kind);

    /// <summary>Sets some of the <see cref="Fields"/>.</summary>
    public void Set(params ReadOnlySpan<(string Field, JsonNode? Value)> values)
    {
        foreach (var (field, value) in values) Fields[field] = value;
    }

    /// <summary>Adds an item to one of the step's lists, and makes the list if the step doesn't have it yet.</summary>
    public void AddToList(string field, JsonNode item)
    {
        Fields[field] ??= new JsonArray();
        Fields[field]!.AsArray().Add(item);
    }

    public static JsonObject ToJson(Vector3 vector) => new()
    {
        ["X"] = MathF.Round(vector.X, 3), ["Y"] = MathF.Round(vector.Y, 3), ["Z"] = MathF.Round(vector.Z, 3),
    };
}

/// <summary>The kinds without a comment are commands of the script: content/story/README.md explains them.</summary>
enum CueKind
{
    Put, Walk, Turn, Act, Show, Hide, Set, Pick, Bubble,

    /// <summary>The player is asked for a name.</summary>
    AskName,

    /// <summary>A text contains a name that the player has given.</summary>
    SayName,
}

/// <summary>
/// Something that happens in a step, as far as the builder's checks need to know it: a person walks, or a thing is hidden, for example.
/// </summary>
/// <param name="Element">The person or thing. Null for names.</param>
/// <param name="Delay">The time from the start of the step, in seconds.</param>
sealed record Cue(Line Line, CueKind Kind, MapElement? Element, float Delay = 0)
{
    public Vector3 From { get; init; }
    public Vector3 To { get; init; }

    /// <summary>True if the script says where the walk starts. Otherwise it starts where the person stands.</summary>
    public bool HasOwnStart { get; init; }

    /// <summary>
    /// True if a thing moves and the script doesn't say from where. <see cref="From"/> is then where this scene has moved it before, or
    /// else its usual place. False for people, because each scene puts them somewhere before they move.
    /// </summary>
    public bool HasAssumedStart => Kind is CueKind.Walk or CueKind.Turn && !HasOwnStart && !Element!.IsPerson;

    /// <summary>True if the person may stand inside of things or behind them here.</summary>
    public bool IgnoresObstacles { get; init; }

    /// <summary>The number of the look that the thing gets, from 1.</summary>
    public int Look { get; init; }

    /// <summary>The name that is asked for or said, <c>$Cat</c> or <c>$User</c>.</summary>
    public string Name { get; init; } = "";

    public bool IsMovement => Kind is CueKind.Put or CueKind.Walk or CueKind.Turn;
}

/// <summary>What the camera shows.</summary>
/// <param name="Target">The point that the camera looks at: tile x, tile y, height.</param>
/// <param name="Size">Half the height of the view, in the world's units.</param>
readonly record struct Shot(Vector3 Target, float Size)
{
    // All in pixels but for the ratio. The middle of the view lies a little above the target.
    const float MiddleAboveTarget = 80, WidthToHeight = 16 / 9f, Margin = 30;

    public bool Shows(Vector3 tile)
    {
        var fromTarget = MapSpace.ToPixels(tile.X, tile.Y, tile.Z) - MapSpace.ToPixels(Target.X, Target.Y, Target.Z);
        var fromMiddle = fromTarget + new Vector2(0, MiddleAboveTarget);
        float halfHeight = Size * MapSpace.PixelsPerUnit;
        bool isBetweenSides = Math.Abs(fromMiddle.X) < halfHeight * WidthToHeight - Margin;
        return isBetweenSides && fromMiddle.Y < halfHeight && fromMiddle.Y > Margin - halfHeight;
    }
}
