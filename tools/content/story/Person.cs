using System.Numerics;
using Wemble.Foundation;

namespace Wemble.ContentBuilder;

/// <summary>Somebody of story/cast.txt.</summary>
/// <param name="Code">By which the dialogue panel knows them.</param>
/// <param name="Home">Where they are between the scenes.</param>
sealed record Person(string Name, string Code, MapElement Element, Vector3? Home)
{
    const string File = "story/cast.txt";

    // Along a tile's edge, in the pictures' pixels.
    const float TilePixels = 71.55f;

    MapElement? guest;

    /// <summary>From this day on every scene ends by sending them home: their strolls begin there.</summary>
    public int SettlesOnDay { get; set; } = int.MaxValue;

    public string Puppet => Element.Looks[0].File;

    /// <summary>They have an element for each map. The Lakeside's is made when a scene first wants it.</summary>
    public MapElement On(int map, MapElements all)
    {
        if (map == Element.Map) return Element;
        if (guest != null) return guest;
        guest = all.Add(new($"{Name}-guest", map, Element.File, Element.Line)
        {
            IsGuest = true, IsPerson = true, Speaks = true, Pace = Element.Pace, WalkRate = Element.WalkRate,
        });
        guest.Looks.AddRange(Element.Looks);
        return guest;
    }

    public static void ReadAll(Script script)
    {
        var context = script.Context;
        if (!context.Has(File)) return;
        foreach (var line in Line.Read(File, context.Read(File), context))
        {
            if (!script.Cast.TryAdd(line.Word(0), Read(line, script))) line.AddMistake(context, $"'{line.Word(0)}' is there twice: take one away");
            line.RejectUnknownOptions(context);
        }
    }

    static Person Read(Line line, Script script)
    {
        var context = script.Context;
        string name = line.Word(0), puppet = line.Option("puppet") ?? name;
        float size = (float)line.NumberOption("size", .27, context, .05, 3), pace = (float)line.NumberOption("pace", 1.2, context, .1, 20);
        var home = line.Option("home") is { } mark ? script.Place(line, mark)?.Tile : null;
        var element = script.Map.Add(new(name, Script.Town, File, line.Number)
        {
            IsPerson = true, Speaks = true, Pace = pace, WalkRate = pace * TilePixels / size / (float)line.NumberOption("stride", 200, context, 10, 1000),
        });
        var plain = new ElementLook("plain", LookKind.Puppet, puppet, home ?? default) { Scale = size, Skin = line.Option("skin") ?? "" };
        element.Looks.Add(plain);
        element.Looks.AddRange((line.Option("looks")?.Split(',') ?? []).Select(skin => plain with { Name = skin, Skin = skin }));
        string code = line.Option("code") ?? nameof(CharactersEnum.None);
        line.CheckName(context, "code", code, Enum.GetNames<CharactersEnum>());
        return new(name, code, element, home);
    }
}
