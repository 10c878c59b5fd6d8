using System.Text.Json;
using System.Text.Json.Nodes;

namespace Wemble.LocalServices;

/// <summary>How one path is answered: a file of the folder replies.</summary>
sealed record Reply(double delaySeconds, int status, bool isBroken, JsonNode? reply, Case[]? cases = null)
{
    static readonly Reply notFound = new(0, 404, false, null);

    public bool NeverComes => delaySeconds < 0;

    /// <summary>Read anew each time: people edit it while the game runs.</summary>
    public static Reply For(string folder, string path)
    {
        // A path of the request must not lead out of the folder.
        string name = path.Trim('/').Replace('/', '-');
        string file = Path.Combine(folder, name + ".json");
        if (name.Length == 0 || !name.All(c => char.IsAsciiLetterOrDigit(c) || c is '-' or '_') || !File.Exists(file)) return notFound;
        return JsonSerializer.Deserialize<Reply>(File.ReadAllText(file))!;
    }

    /// <summary>With the words of the first case that the request fits.</summary>
    public Reply To(string request) => cases?.FirstOrDefault(c => c.Fits(JsonNode.Parse(request))) is { } fitting ? this with { reply = fitting.reply } : this;

    public string Text
    {
        get
        {
            string whole = reply?.ToJsonString() ?? "";
            return isBroken ? whole[..(whole.Length / 2)] : whole;
        }
    }
}

/// <summary>Another reply for requests that have all the members of <paramref name="when"/>.</summary>
sealed record Case(JsonObject when, JsonNode? reply)
{
    public bool Fits(JsonNode? request) => when.All(member => JsonNode.DeepEquals(member.Value, request?[member.Key]));
}
