using System.Numerics;
using Wemble.Foundation;

namespace Wemble.ContentBuilder;

/// <summary>A person of the story, from story/cast.txt.</summary>
/// <param name="Code">The person's name in the game's <see cref="CharactersEnum"/>. The dialogue panel uses it.</param>
/// <param name="Element">The person on the map.</param>
/// <param name="Home">Where the person is between the scenes. Null if they are hidden then.</param>
sealed record Person(string Name, string Code, MapElement Element, Vector3? Home)
{
    const string File = "story/cast.txt";

    /// <summary>The length of a tile's edge, in the pixels of the map's pictures.</summary>
    const float TilePixels = 71.55f;

    MapElement? guest;

    /// <summary>
    /// The first day on which the person may walk through the town between the scenes. Such walks begin at home. So from this day on, every
    /// scene ends by sending the person home.
    /// </summary>
    public int FirstDayWithWalks { get; set; } = int.MaxValue;

    public string Puppet => Element.Looks[0].File;

    /// <returns>
    /// The person's element on this map. There are two maps. On the one that isn't the person's own, the element is a guest, made when a
    /// scene first needs it.
    /// </returns>
    public MapElement ElementOn(int map, Script script)
    {
        if (map == Element.Map) return Element;
        if (guest != null) return guest;
        guest = script.Maps.Add(new($"{Name}-guest", map, Element.File, Element.Line)
        {
            IsGuest = true, IsPerson = true, Speaks = true, Pace = Element.Pace, WalkRate = Element.WalkRate,
        });
        guest.Looks.AddRange(Element.Looks);
        return guest;
    }

    /// <summary>Reads cast.txt into the script's <see cref="Script.Cast"/>.</summary>
    public static void ReadAll(Script script)
    {
        var context = script.Context;
        if (!context.Has(File)) return;
        foreach (var line in Line.Read(File, context.Read(File), context))
        {
            var person = Read(line, script);
            if (!script.Cast.TryAdd(person.Name, person)) line.AddMistake(context, $"'{person.Name}' is there twice: take one away");
            line.RejectUnknownOptions(context);
        }
    }

    /// <summary>Reads a line of cast.txt, and adds the person to the map.</summary>
    static Person Read(Line line, Script script)
    {
        var context = script.Context;
        string name = line.Word(0);
        string puppet = line.Option("puppet") ?? name;
        float scale = (float)line.NumberOption("size", context, otherwise: .27, min: .05, max: 3);
        float pace = (float)line.NumberOption("pace", context, otherwise: 1.2, min: .1, max: 20);  // in tiles per second
        string? homeName = line.Option("home");
        var home = homeName == null ? null : script.RequirePlace(line, homeName)?.Tile;

        // The walk animation plays faster for fast or small people, so that their feet don't slide over the ground.
        float speedOnMap = pace * TilePixels;  // like the speeds below, in pixels per second
        float speedInDrawing = speedOnMap / scale;  // a person of half the size has to step twice as fast
        float feetSpeedInAnimation = (float)line.NumberOption("stride", context, otherwise: 200, min: 10, max: 1000);
        float walkRate = speedInDrawing / feetSpeedInAnimation;
        var element = script.Maps.Add(new(name, Script.Town, File, line.Number)
        {
            IsPerson = true, Speaks = true, Pace = pace, WalkRate = walkRate,
        });
        string skin = line.Option("skin") ?? "";
        var plainLook = new ElementLook("plain", LookKind.Puppet, puppet, home ?? default) { Scale = scale, Skin = skin };
        string[] otherSkins = line.Option("looks")?.Split(',') ?? [];
        element.Looks.Add(plainLook);
        element.Looks.AddRange(otherSkins.Select(otherSkin => plainLook with { Name = otherSkin, Skin = otherSkin }));

        string code = line.Option("code") ?? nameof(CharactersEnum.None);  // the game's name for the person in dialogues
        line.CheckName(context, "code", code, Enum.GetNames<CharactersEnum>());
        return new(name, code, element, home);
    }
}
