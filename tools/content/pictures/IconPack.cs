using System.Text.Json;

namespace Wemble.ContentBuilder;

/// <summary>The pack's 3,000 icons stand in one file of 100 MB: it is read only when a picture with icons has to be drawn anew.</summary>
sealed class IconPack(NodePackages packages)
{
    public const string Package = "@iconify-json/fluent-emoji";

    readonly Dictionary<string, (int Start, int Length)> places = [];
    byte[] file = [];
    double side = 16;

    /// <summary>An icon as a drawing of its own; null when the pack has none of that name.</summary>
    public string? Drawing(string name)
    {
        lock (places)
            if (places.Count == 0) Open();
        if (!places.TryGetValue(name, out var place)) return null;
        using var icon = JsonDocument.Parse(file.AsMemory(place.Start, place.Length));
        double Measure(string side, double otherwise) => icon.RootElement.TryGetProperty(side, out var value) ? value.GetDouble() : otherwise;
        return $"""<svg xmlns="http://www.w3.org/2000/svg" xmlns:xlink="http://www.w3.org/1999/xlink" viewBox="{Measure("left", 0)} {Measure("top", 0)} {Measure("width", side)} {Measure("height", side)}">{icon.RootElement.GetProperty("body").GetString()}</svg>""";
    }

    public IEnumerable<string> Names => places.Keys;

    void Open()
    {
        file = packages.Read(Package, "icons.json");
        var reader = new Utf8JsonReader(file);
        reader.Read();
        while (reader.Read() && reader.TokenType == JsonTokenType.PropertyName)
        {
            string? name = reader.GetString();
            reader.Read();
            if (name == "icons") ListIcons(ref reader);
            else if (name == "width") side = reader.GetDouble();
            else reader.Skip();
        }
    }

    void ListIcons(ref Utf8JsonReader reader)
    {
        while (reader.Read() && reader.TokenType == JsonTokenType.PropertyName)
        {
            string name = reader.GetString()!;
            reader.Read();
            int start = (int)reader.TokenStartIndex;
            reader.Skip();
            places[name] = (start, (int)reader.BytesConsumed - start);
        }
    }
}
