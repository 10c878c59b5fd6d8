using System.Text.Json.Nodes;

namespace Wemble.ContentBuilder;

/// <summary>One cell of a level's board while the level is made.</summary>
sealed class CellDraft
{
    /// <summary>The colour number of a tile to which the game gives a random colour.</summary>
    public const int AnyColour = 1;

    /// <summary>False for a hole in the board.</summary>
    public bool Exists;
    public Piece? Piece;

    /// <summary>The line of levels.txt that has placed the piece.</summary>
    public Line? Line;

    /// <summary>The game's numbers for what is in the cell, for its colour, and for a cover over it.</summary>
    public int Content, Colour, CoverType;

    /// <summary>For most pieces, the layer says how many hits they take. For some it means something else, like a direction.</summary>
    public int Layer = 1;

    /// <summary>Whether new tiles come in here, and whether pieces like melons leave the board here.</summary>
    public bool IsSpawner, IsExit;

    /// <summary>The cell to which a portal takes the tiles that leave this cell.</summary>
    public (int X, int Y)? PortalTo;

    /// <summary>For a piece that covers several cells: the cell that holds the piece's data, unless it is this one.</summary>
    public (int X, int Y)? PartOf;

    /// <summary>The colours of the balls in a basket of yarn.</summary>
    public List<int> Balls = [];

    /// <summary>For a bottle: in which direction it lies, which colour it wants, and how much of it.</summary>
    public (int Direction, int Item, int Total, int Order)? Bottle;

    /// <summary>Whether the cell holds a tile that can be tapped as part of a group.</summary>
    public bool IsFreeTile => Exists && Content == Piece.Tile && Piece?.Name != "chain";

    /// <summary>
    /// The cell as the game reads it. Values that are 0 or the usual ones are left out. The game's <c>GridCellModel</c> explains the short
    /// names.
    /// </summary>
    public JsonObject ToJson(int x, int y)
    {
        var json = new JsonObject { ["x"] = x, ["y"] = y };
        if (!Exists) return json;
        json["hc"] = true;
        json["c"] = Content;
        if (Colour != 0) json["cc"] = Colour;
        if (CoverType != 0) json["ct"] = CoverType;
        if (Layer != 1) json["cl"] = Layer;
        if (IsSpawner) json["is"] = true;
        if (IsExit) json["ie"] = true;
        if (PortalTo is var (toX, toY))
        {
            json["ip"] = true;
            json["px"] = toX;
            json["py"] = toY;
        }
        if (PartOf is var (baseX, baseY))
        {
            json["hbt"] = true;
            json["bx"] = baseX;
            json["by"] = baseY;
        }
        else if (Piece is { Cells.Length: > 1 })
        {
            json["ibt"] = true;
        }
        if (Balls.Count > 0) json["ContentColors"] = new JsonArray([.. Balls.Select(ball => JsonValue.Create(ball))]);
        if (Bottle is var (direction, item, total, order))
        {
            json["IsTwoBaseTile"] = true;
            json["Direction"] = direction;
            json["CollecteItemType"] = item;
            json["TotalItemCount"] = total;
            json["ItemOrder"] = order;
        }
        return json;
    }
}
