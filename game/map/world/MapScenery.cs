using System.Numerics;
using System.Text.Json.Serialization;

namespace Wemble.Map;

/// <summary>Describes how all variants of all elements look. The content builder writes this file from the maps' plans.</summary>
public sealed class MapScenery
{
    public static MapScenery Current => Run.Current.Get<Assets>().Load<MapScenery>("data/map/scenery")!;

    /// <summary>For each map, the borders of its painted ground: left, top, right and bottom, in pixels from tile (0, 0).</summary>
    public Dictionary<int, int[]> Painted = [];

    /// <summary>The looks by the key of the variant's template.</summary>
    public Dictionary<string, SceneryLook> Looks = [];
}

[JsonConverter(typeof(JsonStringEnumConverter<SceneryKind>))]
public enum SceneryKind { Picture, Puppet, Burst, Area, Placeholder, Mist, Channel, Veil, Nothing }

[JsonConverter(typeof(JsonStringEnumConverter<SceneryLayer>))]
public enum SceneryLayer { Standing, Ground, Outside, Air, Walls, Windows, Roof, Above }

/// <summary>How one variant of an element looks. A place consists of the tile's x, the tile's y and the height.</summary>
public sealed class SceneryLook
{
    public SceneryKind Kind;

    /// <summary>The look's name in the plan, and the name of its particle effect.</summary>
    public string Name = "", Burst = "";
    public Vector3 Place;

    /// <summary>The number of the area in which the element stands.</summary>
    public int Area;

    /// <summary>How fast the walking animation plays, so that it fits the element's speed.</summary>
    public float WalkRate = 1;
    public bool Moves, Speaks, IsPerson, IsPrize;

    /// <summary>
    /// True if a touch does more than greet: the player can select the element, it is a signpost, or a tutorial points at it.
    /// </summary>
    public bool HasTouchAction;

    /// <summary>Whether the player can choose this look for the element.</summary>
    [JsonPropertyName("IsLook")] public bool CanPlayerChoose;

    /// <summary>The pictures of the area's ground, and other pictures that lie flat.</summary>
    public FlatPicture[] Ground = [], Flat = [];
    public SceneryThing[] Things = [];

    public bool IsRuined => Name == "ruined";

    /// <summary>
    /// The pictures of puppets and particle effects. They aren't loaded together with the template, because that would load the pictures
    /// of all people in the town.
    /// </summary>
    public IEnumerable<Picture> PuppetAndEffectPictures(Run run)
    {
        var puppetPictures = Things.Where(thing => thing.IsPuppet).SelectMany(thing => run.Get<Pictures>().InGroup($"people/{thing.File}"));
        return puppetPictures.Concat(Burst == "" ? [] : Bursts.PicturesOf(run, Burst));
    }
}

/// <summary>A picture that lies flat on the ground. X and Y are the place of its anchor, in pixels from tile (0, 0).</summary>
/// <param name="IsHazy">Whether the picture is drawn pale, because it lies outside the old walls of the town.</param>
public sealed record FlatPicture(string Picture, float X, float Y, float Scale = 1, bool IsHazy = false);

/// <summary>A picture or a puppet that stands upright on the map.</summary>
public sealed class SceneryThing
{
    /// <summary>The name of the picture or the puppet, and the puppet's skin.</summary>
    public string File = "", Skin = "";
    public Vector3 Place;
    public float Scale = 1;

    /// <summary>Draws the thing as if it stood this many tiles nearer to the player. Negative: farther away.</summary>
    [JsonPropertyName("Depth")] public float ForwardShift;
    public bool IsPuppet, Flip, Floats;
    public SceneryLayer Layer;

    /// <summary>Two opposite corners of the ground that the thing covers, in tiles from its place.</summary>
    public Vector2 From, To;

    /// <summary>Whether other things can stand on this one, as on a bridge. They are then drawn over it.</summary>
    [JsonPropertyName("IsOpen")] public bool CanBeStoodOn;

    /// <summary>The moving parts of the picture, in their drawing order.</summary>
    public SceneryPart[] Parts = [];

    /// <summary>
    /// The names of all pictures. A picture with moving parts is cut into one without them, which comes first, and one for each part.
    /// </summary>
    public IEnumerable<string> PictureNames
    {
        get
        {
            if (IsPuppet) return [];
            if (Parts.Length == 0) return [File];
            return Parts.Select(part => $"{File}#{part.Name}").Prepend($"{File}#rest");
        }
    }
}

/// <summary>A moving part of a picture, such as a wheel.</summary>
/// <param name="Slant">The slope of the wall on which the part turns.</param>
public sealed record SceneryPart(string Name, float Slant = 0);
