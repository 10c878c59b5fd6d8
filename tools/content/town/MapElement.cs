using System.Numerics;

namespace Wemble.ContentBuilder;

/// <summary>
/// Whatever the story can name on a map: a thing, a person, an area, or nightfall. Its properties decide in which of the map's tables it is
/// listed.
/// </summary>
/// <param name="file">The file that has defined it, for error messages.</param>
sealed class MapElement(string name, int map, string file, int line = 1)
{
    /// <summary>The speed of vehicles and thrown things, in tiles a second.</summary>
    public const float ThingPace = 4;

    public string Name { get; } = name;
    public int Map { get; } = map;
    public string File { get; } = file;
    public int Line { get; } = line;

    /// <summary>The area with which it is loaded. 0 if it doesn't belong to one, like people and vehicles.</summary>
    public int Area { get; set; }

    /// <summary>All looks that it can have. If it can be ruined, the ruin is the first one. The game counts looks from 1.</summary>
    public List<ElementLook> Looks { get; } = [];

    /// <summary>Where its first look stands: tile x, tile y, height.</summary>
    public Vector3 Place => Looks[0].Place;

    /// <summary>Whether it is shown at the beginning of the story.</summary>
    public bool IsShown { get; set; }

    /// <summary>Whether the game saves its state.</summary>
    public bool IsStored { get; set; } = true;

    /// <summary>Whether the player chooses how it looks.</summary>
    public bool PlayerPicksLook { get; set; }

    /// <summary>Its speed in tiles a second. 0 if it never moves or turns.</summary>
    public float Pace { get; set; }

    /// <summary>How fast the puppet's animation <c>walk</c> must play, so that the feet don't slide over the ground.</summary>
    public float WalkRate { get; set; } = 1;

    /// <summary>Whether it can have a speech bubble.</summary>
    public bool Speaks { get; set; }

    /// <summary>People greet the player when they are tapped.</summary>
    public bool IsPerson { get; set; }

    /// <summary>Whether a lesson of the story asks the player to tap it.</summary>
    public bool IsPointedAt { get; set; }

    /// <summary>Whether it is only shown once the player has won it. Prizes are drawn over the mist of closed areas.</summary>
    public bool IsPrize { get; set; }

    /// <summary>Whether it is a prize that moves by itself, like an animal.</summary>
    public bool IsMovingPrize => IsPrize && Looks[0].Kind == LookKind.Puppet;

    /// <summary>
    /// Whether it is a person's second element, the one on the Lakeside. The game hides it whenever the player changes the map.
    /// </summary>
    public bool IsGuest { get; set; }

    /// <summary>Places and animations between which it changes while no scene is playing.</summary>
    public List<(Vector2 Tile, bool LooksLeft, string Animation)> Poses { get; } = [];

    public bool HasLook(string name) => Looks.Exists(look => look.Name == name);

    /// <returns>The number of the look, from 1. 0 if there is none of this name.</returns>
    public int LookNumber(string name) => Looks.FindIndex(look => look.Name == name) + 1;
}

enum LookKind
{
    Picture, Puppet, Burst,

    /// <summary>The ground and the scenery of an area.</summary>
    Area,

    /// <summary>A small picture of a whole area. It is shown until the area is loaded.</summary>
    Placeholder,

    /// <summary>Covers an area that isn't open yet.</summary>
    Mist,

    /// <summary>The water channels of a map.</summary>
    Channel,

    /// <summary>Colours the whole screen, for dusk and night.</summary>
    Veil,

    Nothing,
}

/// <summary>One of the looks that an element can have.</summary>
/// <param name="Name">The name that the story uses: <c>ruined</c>, <c>restored</c>, <c>brick</c>.</param>
/// <param name="File">The name of its picture, puppet or burst.</param>
/// <param name="Place">Tile x, tile y, height.</param>
sealed record ElementLook(string Name, LookKind Kind, string File, Vector3 Place)
{
    public string Skin { get; init; } = "";
    public float Scale { get; init; } = 1;

    /// <summary>Draws it as if it stood this many tiles nearer to the camera.</summary>
    public float Depth { get; init; }
    public bool Flip { get; init; }
    public bool Floats { get; init; }
    public PlanLayer Layer { get; init; }
}
