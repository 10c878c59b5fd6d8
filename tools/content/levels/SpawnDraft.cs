using System.Text.Json.Nodes;

namespace Wemble.ContentBuilder;

/// <summary>One entry of a spawn list. The six colours are 0 to 5.</summary>
sealed record SpawnDraft(int Type, int Weight, int Cap = 0, bool IsLocked = false)
{
    public bool IsPlainColour => Type < Target.Colours.Length;

    public JsonObject ToJson()
    {
        var json = new JsonObject { ["t"] = Type, ["p"] = Weight };
        if (Cap > 0) (json["hm"], json["m"]) = (true, Cap);
        if (IsLocked) json["tl"] = true;
        if (!IsPlainColour) json["l"] = 1;
        return json;
    }

    public static JsonObject ToJson(IEnumerable<SpawnDraft> firstFill, IEnumerable<SpawnDraft> refills) => new()
    {
        ["sm"] = new JsonArray([.. firstFill.Select(entry => entry.ToJson())]),
        ["smi"] = new JsonArray([.. refills.Select(entry => entry.ToJson())]),
    };
}
