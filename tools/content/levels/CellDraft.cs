using System.Text.Json.Nodes;

namespace Wemble.ContentBuilder;

/// <summary>One cell of a level in the making; it writes only what differs from an empty hole.</summary>
sealed class CellDraft
{
    /// <summary>A colour left to chance.</summary>
    public const int AnyColour = 1;

    public bool Exists;
    public Piece? Piece;

    /// <summary>Where the table places its piece.</summary>
    public Line? Line;
    public int Content, Colour, Cover, Layer = 1;
    public bool IsSpawner, IsExit;
    public (int X, int Y)? PortalTo, PartOf;
    public List<int> Balls = [];
    public (int Direction, int Item, int Total, int Order)? Bottle;

    public bool IsFreeTile => Exists && Content == Piece.Tile && Piece?.Name != "chain";

    public JsonObject ToJson(int x, int y)
    {
        var json = new JsonObject { ["x"] = x, ["y"] = y };
        if (!Exists) return json;
        json["hc"] = true;
        json["c"] = Content;
        if (Colour != 0) json["cc"] = Colour;
        if (Cover != 0) json["ct"] = Cover;
        if (Layer != 1) json["cl"] = Layer;
        if (IsSpawner) json["is"] = true;
        if (IsExit) json["ie"] = true;
        if (PortalTo is var (toX, toY)) (json["ip"], json["px"], json["py"]) = (true, toX, toY);
        if (PartOf is var (baseX, baseY)) (json["hbt"], json["bx"], json["by"]) = (true, baseX, baseY);
        else if (Piece is { Cells.Length: > 1 }) json["ibt"] = true;
        if (Balls.Count > 0) json["ContentColors"] = new JsonArray([.. Balls.Select(ball => JsonValue.Create(ball))]);
        if (Bottle is var (direction, item, total, order))
            (json["IsTwoBaseTile"], json["Direction"], json["CollecteItemType"], json["TotalItemCount"], json["ItemOrder"]) = (true, direction, item, total, order);
        return json;
    }
}
