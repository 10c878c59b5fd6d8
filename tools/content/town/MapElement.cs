using System.Numerics;

namespace Wemble.ContentBuilder;

/// <summary>Something on a map that has a name. What is said of it here decides which rows it gets in the map's assets.</summary>
/// <param name="file">Where it was written, for messages.</param>
sealed class MapElement(string name, int map, string file, int line = 1)
{
    /// <summary>Of vehicles and thrown things, in tiles a second.</summary>
    public const float ThingPace = 4;

    public string Name { get; } = name;
    public int Map { get; } = map;
    public string File { get; } = file;
    public int Line { get; } = line;

    /// <summary>The area that it is loaded with; 0 for people, vehicles, props, mist, channel and veils.</summary>
    public int Area { get; set; }

    /// <summary>Its variants; the first is variant 1, and the ruin if it has one.</summary>
    public List<ElementLook> Looks { get; } = [];

    /// <summary>Where its first look stands: tile x, tile y, height.</summary>
    public Vector3 Place => Looks[0].Place;

    /// <summary>At the beginning of the story.</summary>
    public bool IsShown { get; set; }
    public bool IsStored { get; set; } = true;

    /// <summary>The player chooses among its looks.</summary>
    public bool IsPicked { get; set; }

    /// <summary>In tiles a second; 0: it never moves or turns.</summary>
    public float Pace { get; set; }

    /// <summary>How fast its puppet plays <c>walk</c>: the feet must not slide.</summary>
    public float WalkRate { get; set; } = 1;

    /// <summary>Has a place for a bubble.</summary>
    public bool Speaks { get; set; }

    /// <summary>Greets when tapped.</summary>
    public bool IsPerson { get; set; }

    /// <summary>A lesson waits for a tap on it, perhaps with an arrow.</summary>
    public bool IsPointedAt { get; set; }

    /// <summary>Has to be given: it gets claim rows, lies under "EventArea" and is drawn over mist.</summary>
    public bool IsPrize { get; set; }

    /// <summary>A prize that lives and moves.</summary>
    public bool IsLivingPrize => IsPrize && Looks[0].Kind == LookKind.Puppet;

    /// <summary>A person's second element, on the Lakeside: hidden at every change of maps.</summary>
    public bool IsGuest { get; set; }

    /// <summary>Where and how it may be found between scenes.</summary>
    public List<(Vector2 Tile, bool LooksLeft, string Animation)> Poses { get; } = [];

    /// <summary>The variant of that look; 0 when it has none.</summary>
    public int IndexOf(string look) => Looks.FindIndex(l => l.Name == look) + 1;
}

enum LookKind { Picture, Puppet, Burst, Area, Ruins, Mist, Channel, Veil, Nothing }

/// <summary>One variant of an element.</summary>
/// <param name="Name">As the story calls it: <c>ruined</c>, <c>restored</c>, <c>brick</c>.</param>
/// <param name="File">Its picture, puppet or burst.</param>
/// <param name="Place">Tile x, tile y, height.</param>
sealed record ElementLook(string Name, LookKind Kind, string File, Vector3 Place)
{
    public string Skin { get; init; } = "";
    public float Scale { get; init; } = 1;
    public float Depth { get; init; }
    public bool Flip { get; init; }
    public bool Floats { get; init; }
    public PlanLayer Layer { get; init; }
}
