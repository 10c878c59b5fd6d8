using System.Text.Json.Nodes;

namespace Wemble.ContentBuilder;

/// <summary>An entry of a spawn list, from which the game draws what it puts onto the board.</summary>
/// <param name="Type">The game's number for what falls. 0 to 5 are tiles of the six colours.</param>
/// <param name="Weight">How often it is drawn, compared with the other entries.</param>
/// <param name="Cap">How many of it may be on the board at once. 0: any number.</param>
/// <param name="IsLimitedByTarget">True if it only falls while the board has fewer of it than the player still needs for a target.</param>
sealed record SpawnDraft(int Type, int Weight, int Cap = 0, bool IsLimitedByTarget = false)
{
    public bool IsPlainColour => Type < Target.Colours.Length;

    /// <summary>Whether this can fall at any time, however many of it are on the board.</summary>
    public bool CanAlwaysFall => Cap == 0 && !IsLimitedByTarget && Weight > 1;  // the game may never draw an entry with the weight 1

    /// <summary>The entry as the game reads it, with the short names of its <c>SpawnItemModel</c>.</summary>
    public JsonObject ToJson()
    {
        var json = new JsonObject { ["t"] = Type, ["p"] = Weight };
        if (Cap > 0)
        {
            json["hm"] = true;  // the entry has a cap
            json["m"] = Cap;
        }
        if (IsLimitedByTarget) json["tl"] = true;
        if (!IsPlainColour) json["l"] = 1;  // the number of layers, which plain colours don't have
        return json;
    }

    /// <summary>Both spawn lists of a level as the game reads them.</summary>
    /// <param name="firstFill">What the board is filled with at the start.</param>
    /// <param name="refills">What falls during the level.</param>
    public static JsonObject ListsToJson(IEnumerable<SpawnDraft> firstFill, IEnumerable<SpawnDraft> refills) => new()
    {
        ["sm"] = new JsonArray([.. firstFill.Select(entry => entry.ToJson())]),
        ["smi"] = new JsonArray([.. refills.Select(entry => entry.ToJson())]),
    };
}
