using System.Numerics;
using System.Text.Json.Serialization;

namespace Wemble.Map;

/// <summary>What every variant of every element looks like, as the content builder makes it from the plans.</summary>
public sealed class MapScenery
{
    public static MapScenery Current => Run.Current.Get<Assets>().Load<MapScenery>("data/map/scenery")!;

    /// <summary>For each map how far its ground is painted, in pixels from tile (0, 0): left, top, right, bottom.</summary>
    public Dictionary<int, int[]> Painted = [];

    /// <summary>By the key of the variant's template.</summary>
    public Dictionary<string, SceneryLook> Looks = [];
}

[JsonConverter(typeof(JsonStringEnumConverter<SceneryKind>))]
public enum SceneryKind { Picture, Puppet, Burst, Area, Ruins, Mist, Channel, Veil, Nothing }

[JsonConverter(typeof(JsonStringEnumConverter<SceneryLayer>))]
public enum SceneryLayer { Standing, Ground, Outside, Air, Walls, Windows, Roof, Above }

/// <summary>One variant. Places are tile x, tile y and height.</summary>
public sealed class SceneryLook
{
    public SceneryKind Kind;
    public string Name = "", Burst = "";
    public Vector3 Place;
    public int Area;
    public float WalkRate = 1;
    public bool Moves, Speaks, IsPerson, IsPrize, IsTouched;

    /// <summary>One of those that the player chooses among.</summary>
    public bool IsLook;

    public FlatPicture[] Ground = [], Flat = [];
    public SceneryThing[] Things = [];

    public bool IsRuined => Name == "ruined";

    /// <summary>Pictures that its template does not wait for, since a town full of people would need all of them: those of puppets and bursts.</summary>
    public IEnumerable<Picture> LatePictures(Run run) =>
        Things.Where(thing => thing.IsPuppet).SelectMany(thing => run.Get<Pictures>().InGroup($"people/{thing.File}"))
            .Concat(Burst == "" ? [] : Bursts.PicturesOf(run, Burst));
}

/// <summary>Its anchor lies at these pixels from tile (0, 0).</summary>
/// <param name="IsHazy">It stands behind the old walls.</param>
public sealed record FlatPicture(string Picture, float X, float Y, float Scale = 1, bool IsHazy = false);

/// <summary>A picture or a puppet that stands somewhere.</summary>
public sealed class SceneryThing
{
    public string File = "", Skin = "";
    public Vector3 Place;
    public float Scale = 1, Depth;
    public bool IsPuppet, Flip, Floats;
    public SceneryLayer Layer;

    /// <summary>The corners of the ground that it stands on, in tiles from its place.</summary>
    public Vector2 From, To;

    /// <summary>One may stand on it.</summary>
    public bool IsOpen;

    /// <summary>What moves by itself, in the order of drawing.</summary>
    public SceneryPart[] Parts = [];

    public IEnumerable<string> Pictures => IsPuppet ? [] : Parts.Length == 0 ? [File] : Parts.Select(part => $"{File}#{part.Name}").Prepend($"{File}#rest");
}

/// <param name="Slant">Of the wall that it turns on.</param>
public sealed record SceneryPart(string Name, float Slant = 0);
